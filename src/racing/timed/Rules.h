#pragma once

#include "racing/race/SpeedLevels.h"

/// How long a drive is, and what its end does to the page time: the seconds in which the road moves by one
/// stage height.
namespace game::timed {

constexpr int TOTAL_GAME_TIME_IN_SEC = 45;
constexpr double ROUNDING_SLACK = 1e-9;  // 1.9 + 0.3 is a hair below 2.2

/// Slower by up to 0.3, the earlier the crash; then cut to tenths, which may even make it faster.
inline double AfterCrash(double pageTime, int secondsDriven) {
    const double slower = pageTime + std::max(TOTAL_GAME_TIME_IN_SEC - secondsDriven, 0) / 150.0;
    return std::min(std::floor(slower * 10 + ROUNDING_SLACK) / 10,
                    SpeedLevels::MAX_TIME_TO_COMPLETE_STAGE_HEIGHT);
}

/// Faster by a whole step, or not at all.
inline double AfterFinish(double pageTime) {
    const bool fits = pageTime - 0.2 + ROUNDING_SLACK >= SpeedLevels::MIN_TIME_TO_COMPLETE_STAGE_HEIGHT;
    return fits ? SpeedLevels::AfterFinish(pageTime) : pageTime;
}

}  // namespace game::timed
