#include "activities/common/falling/CurvedShower.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"

namespace game {

namespace {

constexpr double LONGEST_FALL_SECONDS = 4.5, SHORTEST_FALL_SHARE = 0.8;
constexpr double LEAST_BULGE = 100.0 / 768, MOST_BULGE = 150.0 / 768;  // of the stage's width
constexpr double NEAR_PROGRESS = 0.05;

}  // namespace

CurvedFall RandomCurvedFall(const Rect& thing, const Rect& stage, double aimX) {
    Loop& loop = Loop::current();
    const double room = stage.width - thing.width;
    const double share = Between(SHORTEST_FALL_SHARE, 1);
    const double startX = Between(0, room);
    double bulge = stage.width * Between(LEAST_BULGE, MOST_BULGE);
    if (loop.random() > 0.5) bulge = -bulge;
    const double targetX = loop.random() > 0.5 ? aimX : Between(0, room);
    return {.seconds = LONGEST_FALL_SECONDS * share,
            .start = {startX, -thing.height},
            .control = {targetX + bulge, stage.height / 2},
            .target = {targetX, stage.height + thing.height}};
}

CurvedShower::CurvedShower(Clock& clock, int count, double periodMs, DisplayPtr hero, Handlers handlers)
    : clock_(clock),
      hero_(std::move(hero)),
      handlers_(std::move(handlers)),
      left_(count),
      releases_(clock, periodMs, count) {
    releases_.ticked.listen(life_, [this] { Release(); });
    releases_.start(life_);
}

std::vector<DisplayPtr> CurvedShower::falling() const {
    std::vector<DisplayPtr> things;
    for (const Falling& one : falling_) things.push_back(one.thing);
    return things;
}

void CurvedShower::Finish(DisplayObject& thing) {
    const DisplayPtr done = thing.shared_from_this();
    if (!falling_.remove_if([&done](const Falling& one) { return one.thing == done; })) return;
    done->dispose();
    if (--left_ == 0) handlers_.allDone();
}

void CurvedShower::Halt() {
    releases_.stop();
    for (const Falling& one : falling_) one.thing->dispose();
    falling_.clear();
}

void CurvedShower::Release() {
    const DisplayPtr thing = handlers_.make();
    const CurvedFall fall =
        RandomCurvedFall(thing->bounds(), {0, 0, StageWidth(), StageHeight()}, hero_->bounds().centre().x);
    thing->setPlace(fall.start.x, fall.start.y);

    Falling* const one = &falling_.emplace_back(Falling{thing, nullptr});  // its path goes with it
    one->path = std::make_unique<MotionPath>(
        clock_, thing, fall.target, fall.control, fall.seconds,
        [this](const DisplayPtr& fallen) { Finish(*fallen); },
        [this, one](const DisplayPtr&, double progress) { Step(*one, progress); });
    one->path->StartMotion();
}

void CurvedShower::Step(Falling& falling, double progress) {
    if (progress > NEAR_PROGRESS && !std::exchange(falling.isNear, true)) handlers_.nearing(*falling.thing);
    handlers_.moved(*falling.thing);
}

}  // namespace game
