#pragma once

#include <vector>

/// Which of the house's apps the promotion favours: catalogue numbers, none twice.
namespace game::AppPriority {

std::vector<unsigned> HighPriorityApps(unsigned appId);  // in that app; its relatives are among them
std::vector<unsigned> VeryHighPrioApps();                // on this device

}  // namespace game::AppPriority

namespace game::AppsWeights {

inline constexpr unsigned VERY_LOW_WEIGHT = 5, LOW_WEIGHT = 20, DEFAULT_WEIGHT = 100, HIGH_WEIGHT = 500,
                          VERY_HEIGHT_WEIGHT = 2000;

/// A weight for each catalogue number, also for apps that can't be promoted: a randomizer leaves those out.
std::vector<unsigned> VelnorAppsWeights(unsigned appId, unsigned lowPrioCategories = 0);

}  // namespace game::AppsWeights
