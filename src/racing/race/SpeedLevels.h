#pragma once

#include <algorithm>
#include <cmath>

namespace game {

/// The page time is how many seconds the road takes to scroll by one stage height. It is divided into as
/// many levels as the speed gauge has pictures; level 0 is the slowest. Who crashes drives on slower, who
/// wins faster.
struct SpeedLevels {
    static constexpr double MIN_TIME_TO_COMPLETE_STAGE_HEIGHT = 0.5;
    static constexpr double MAX_TIME_TO_COMPLETE_STAGE_HEIGHT = 2.2;

    int count = 1;

    double step() const {
        return (MAX_TIME_TO_COMPLETE_STAGE_HEIGHT - MIN_TIME_TO_COMPLETE_STAGE_HEIGHT) / count;
    }
    double PageTime(int level) const { return MAX_TIME_TO_COMPLETE_STAGE_HEIGHT - level * step(); }
    int LevelShownFor(double pageTime) const {
        if (pageTime >= MAX_TIME_TO_COMPLETE_STAGE_HEIGHT) return 0;
        return std::abs(count - 1 - static_cast<int>((pageTime - 0.6) / step())) % count;
    }

    double AfterCrash(double pageTime) const {
        return std::min(pageTime + step(), MAX_TIME_TO_COMPLETE_STAGE_HEIGHT);
    }
    static double AfterFinish(double pageTime) {
        return std::max(pageTime - 0.2, MIN_TIME_TO_COMPLETE_STAGE_HEIGHT);
    }
};

}  // namespace game
