#include "activities/car_obstacles/RoadPlanner.h"

#include <algorithm>

#include "framework/Common.h"
#include "framework/base/utils/Random.h"

namespace game::car_obstacles {

namespace {

constexpr double FIRST_HEIGHT = 0.8, ROW_STEP = 0.6, MAX_JITTER = 0.15;  // in screens
constexpr double LOWEST = 0.25;  // so that nothing hangs over the bottom of its screen
constexpr double AFTER_WIN = 0.2, AFTER_LOSS = 0.15;

std::string RandomPicture(bool isParkedCar) {
    return isParkedCar ? "car_" + std::to_string(4 + Utils::RandomIndex(4))
                       : "obs_" + std::to_string(1 + Utils::RandomIndex(3));
}

}  // namespace

std::vector<Row> RoadPlanner::NewRoad() {
    std::vector<Row> rows;
    int count = NUM_LANES;
    double height = FIRST_HEIGHT;
    for (int screen = 0; screen < FINISH_SCREEN;) {
        count = ChooseLanes(count);
        rows.push_back(
            {screen, height, Block(count, screen == 0 ? 0 : std::min(MAX_JITTER, height - LOWEST))});
        height += ROW_STEP;
        if (height >= 1) ++screen, height -= 1;
        height = std::max(height, LOWEST);
    }
    return rows;
}

void RoadPlanner::Adapt(bool isWin) {
    TWO_OBS_PRECENT = std::clamp(TWO_OBS_PRECENT + (isWin ? -AFTER_WIN : AFTER_LOSS), HARDEST, EASIEST);
}

/// Shuffles, then mostly blocks what was free before. Gives the number of blocked lanes.
int RoadPlanner::ChooseLanes(int previousCount) {
    for (int i = previousCount; i < NUM_LANES; ++i) xStreetIndexCopy_[i] = xStreetIndex_[i];
    const int count = Loop::current().random() < TWO_OBS_PRECENT ? 2 : 3;
    Utils::RandomizeArray(xStreetIndex_);
    for (int i = count, blocked = 0; i < NUM_LANES; ++i) {
        const bool wasFree =
            std::count(xStreetIndexCopy_.begin() + count, xStreetIndexCopy_.end(), xStreetIndex_[i]) > 0;
        if (wasFree) std::swap(xStreetIndex_[i], xStreetIndex_[blocked++]);
    }
    return count;
}

std::vector<Blocker> RoadPlanner::Block(int count, double maxJitter) const {
    Loop& loop = Loop::current();
    std::vector<Blocker> blockers;
    bool hasRoadworks = false;
    for (int i = 0; i < count; ++i) {
        const bool isParkedCar = loop.random() >= 0.5 && (hasRoadworks || i < count - 1);
        hasRoadworks |= !isParkedCar;
        const double jitter = loop.random() * maxJitter;
        blockers.push_back({xStreetIndex_[i], isParkedCar, RandomPicture(isParkedCar), jitter});
    }
    return blockers;
}

}  // namespace game::car_obstacles
