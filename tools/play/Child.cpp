#include "tools/play/Child.h"

#include <algorithm>

#include "tools/play/Driver.h"
#include "tools/player/Player.h"

namespace tools {

namespace {

constexpr double NEAR = 450;   // design units before the car: what a child fears
constexpr double BESIDE = 40;  // and what keeps it from changing lanes

/// Up to what blocks that lane next, in design units; less than none where it stands beside the car.
double FreeRoad(const game::DashwayPlayScene& race, int lane) {
    const game::DisplayObject& car = *race.car().holder();
    const auto& routes = race.obstacles()->Routes();
    const auto items = routes.find(lane);
    double free = NEAR;
    if (items == routes.end()) return free;
    for (const game::ObstacleInfo* item : items->second) {
        const game::DisplayObject& image = *item->ObstacleDisplayObject();
        if (!(item->ObsType() & game::ObstacleTypes::BLOCKERS) || !image.stage()) continue;
        const double reach = (car.height() + image.height()) / 2, ahead = car.y() - image.y();
        if (ahead > -reach) free = std::min(free, (ahead - reach) * 1280 / car.stage()->stageHeight());
    }
    return free;
}

}  // namespace

void DriveAsChild(Player& player, const game::DashwayPlayScene& race, double look) {
    engine::Loop& loop = player.loop();
    for (double next = 0; race.isDriving(); player.rounds(1)) {
        if (loop.milliseconds() < next) continue;
        next = loop.milliseconds() + 1000 * look * (0.5 + loop.random());
        const auto lane = Driver::LaneOf(race);
        if (!lane) continue;
        const double here = FreeRoad(race, *lane), there = FreeRoad(race, 1 - *lane);
        if (here < NEAR && there > std::max(here, BESIDE)) Driver::ChangeLanes(player);
    }
}

}  // namespace tools
