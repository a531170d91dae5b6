#pragma once

#include <memory>

#include "engine/services/Services.h"

namespace engine {

// What a plain computer has of a phone's services: links and the clipboard. The rest answers that it
// isn't there.
std::unique_ptr<Analytics> desktopAnalytics();  // errors go to the standard error output
std::unique_ptr<AdNetwork> desktopAds();
std::unique_ptr<ReviewPrompt> desktopReview();
std::unique_ptr<Outside> desktopOutside();

}  // namespace engine
