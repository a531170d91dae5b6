#include "tools/play/Driver.h"

#include <cmath>

#include "tools/player/Player.h"

namespace tools {

namespace {

constexpr double STEP = 0.016;
constexpr int SWITCH = 20;    // frames from lane to lane
constexpr int HALF_WAY = 10;  // until then the car may touch what is in the lane that it leaves
constexpr double CLOSE = 10;  // pixels to keep free before and behind the car

}  // namespace

std::optional<int> Driver::LaneOf(const game::DashwayPlayScene& race) {
    const auto& lanes = race.road().LanesCenter();
    const auto at = std::find(lanes.begin(), lanes.end(), race.car().holder()->x());
    return at == lanes.end() ? std::nullopt : std::optional(static_cast<int>(at - lanes.begin()));
}

void Driver::ChangeLanes(Player& player) {
    const engine::Stage& stage = player.loop().stage();
    player.tap({0.5 * stage.stageWidth(), 0.95 * stage.stageHeight()});
}

void Driver::drive(Player& player, double seconds) {
    engine::Loop& loop = player.loop();
    for (const double end = loop.milliseconds() + 1000 * seconds;
         race_.isDriving() && loop.milliseconds() < end;) {
        if (wantsToSwitch()) {
            ChangeLanes(player);
            continue;
        }
        const double before = loop.milliseconds();
        player.rounds(1);
        const auto passed = static_cast<int>(std::lround((loop.milliseconds() - before) * 60 / 1000));
        nextLook_ = std::max(nextLook_, passed);
    }
}

/// What the car would meet in each lane, frame by frame.
void Driver::Look() {
    ahead_ = {};
    const game::DisplayObject& car = *race_.car().holder();
    for (const auto& [lane, items] : race_.obstacles()->Routes()) {
        for (const game::ObstacleInfo* item : items) {
            const game::DisplayObject& image = *item->ObstacleDisplayObject();
            const bool isBlocker = item->ObsType() & game::ObstacleTypes::BLOCKERS;
            const double reach = 0.95 * (car.height() + image.height()) / 2 + (isBlocker ? CLOSE : -CLOSE);
            const double entry = (car.y() - reach - image.y()) / (item->Speed() * STEP);
            const double exit = (car.y() + reach - image.y()) / (item->Speed() * STEP);
            const int first = std::max(0, static_cast<int>(std::floor(entry)));
            const int last = std::min<int>(FRAMES, static_cast<int>(std::ceil(exit)));
            if (!isBlocker && entry >= 0 && first <= FRAMES) ++ahead_[first][lane].coins;
            for (int frame = first; isBlocker && frame <= last; ++frame) ahead_[frame][lane].blocked = true;
        }
    }
}

Driver::Plan Driver::After(int frame, int lane, const Moment& moment) const {
    if (moment.blocked) return {};
    if (frame > FRAMES) return {FRAMES, moment.coins};
    Plan plan = best_[frame][lane];
    plan.coins += moment.coins;
    return plan;
}

Driver::Plan Driver::Stay(int frame, int lane) const {
    Plan plan = After(frame + 1, lane, ahead_[frame][lane]);
    if (plan.safeFrames == 0) plan.safeFrames = frame;
    return plan;
}

Driver::Plan Driver::Switch(int frame, int lane) const {
    Moment way;
    int safe = frame;
    for (int passed = 0; passed < SWITCH && frame + passed <= FRAMES && !way.blocked; ++passed) {
        safe = frame + passed;
        if (passed < HALF_WAY) way.blocked = ahead_[safe][lane].blocked;
        if (passed >= SWITCH - HALF_WAY) {
            way.blocked = way.blocked || ahead_[safe][1 - lane].blocked;
            way.coins += ahead_[safe][1 - lane].coins;
        }
    }
    Plan plan = After(frame + SWITCH, 1 - lane, way);
    if (plan.safeFrames == 0) plan.safeFrames = safe;
    return plan;
}

bool Driver::wantsToSwitch() {
    const auto lane = LaneOf(race_);
    if (!lane) return false;
    Look();
    const auto isReason = [lane = *lane](const auto& moment) {
        return moment[lane].blocked || moment[1 - lane].coins > 0;
    };
    if (std::none_of(ahead_.begin(), ahead_.end(), isReason)) return false;
    for (int frame = FRAMES; frame > 0; --frame) {
        for (const int each : {0, 1}) {
            const Plan stay = Stay(frame, each);
            best_[frame][each] = frame < nextLook_ ? stay : std::max(stay, Switch(frame, each));
        }
    }
    return Stay(0, *lane) < Switch(0, *lane);
}

}  // namespace tools
