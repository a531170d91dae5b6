#pragma once

#include <memory>

#include "engine/services/Services.h"

namespace engine {

// A plain computer lacks these services of a phone's, and so does a browser's page.
std::unique_ptr<Analytics> desktopAnalytics();  // errors go to the standard error output
std::unique_ptr<AdNetwork> desktopAds();
std::unique_ptr<ReviewPrompt> desktopReview();

}  // namespace engine
