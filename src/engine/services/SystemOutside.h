#pragma once

#include <memory>

#include "engine/services/Services.h"

namespace engine {

/// What the system gives that the app runs on: links and the clipboard on a desktop, the phone's share sheet
/// on a browser's page.
std::unique_ptr<Outside> systemOutside();

}  // namespace engine
