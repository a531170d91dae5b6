/*
 * Sends balloons across the stage on a schedule and ends the activity when the schedule counts the
 * last one as done. Run starts the schedule, which calls ShowBalloon for each slot. From there a
 * balloon either leaves or is popped and replaced by a fading burst picture, and both ways end in
 * BalloonIsDone.
 */
#include "activities/balloons_boom/BalloonsGift.h"

#include <algorithm>

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/falling/Air.h"

namespace game::balloons_boom {

namespace {

constexpr double SIZES[] = {1.25, 1.5, 1};
constexpr double FADE_SECONDS = 1;

constexpr FallingRules Rises(int count) {
    return {.count = count,
            .sameTimeChance = 0,
            .sameTimeCap = 0,
            .gapBase = 1,
            .fallBase = 7,
            .sprintChance = 0.15};
}

}  // namespace

BalloonsGift::BalloonsGift(const Xml& xml)
    : AnimationInterface("balloons_gift"),
      scale_(PictureScale(xml)),
      scenery_(needs(), xml.child("scenery")),
      clickSound_(needs().Sound(xml.child("click_sound"))) {
    for (int kind = 0; kind < xml.whole("num_balloons"); ++kind) {
        const std::string path = xml.attribute("folder") + "/" + std::to_string(kind);
        kinds_.push_back({needs().Picture(path + ".png"), needs().Picture(path + "b.png")});
    }
    // ShowBalloon takes the slot modulo the number of kinds, so an empty list would divide by
    // zero.
    if (kinds_.empty()) throw Error("balloons_boom needs a num_balloons of at least 1");
}

void BalloonsGift::Run() {
    scenery_.Show(juggler(), run(), layer());
    // Three kinds still give eight balloons, while ten kinds give ten, so each picture pair has a
    // slot.
    schedule_.Start(juggler(), run(), Rises(std::max(FEWEST_BALLOONS, static_cast<int>(kinds_.size()))),
                    [this](double seconds, int slot) { ShowBalloon(seconds, slot); });
}

void BalloonsGift::ShowBalloon(double seconds, int slot) {
    // Slots wrap round the kinds: with three of them, slot 7 shows kind 1.
    const Kind& kind = kinds_[slot % kinds_.size()];
    const ImagePtr balloon = kind.whole.MakeImage();
    balloon->name = std::to_string(slot);
    balloon->setScale(scale_ * OneOf(SIZES));
    Air(layer()).addChild(balloon);
    FlyAcross(juggler(), run(), balloon,
              {.seconds = seconds,
               .onPopped = [this, kind](const Rect& place) { Burst(kind, place); },
               .onLeft = [this] { BalloonIsDone(); }});
}

// The burst takes over the place and size the balloon had when popped. The balloon counts as done
// only after the fade, so the last burst is seen to its end.
void BalloonsGift::Burst(const Kind& kind, const Rect& place) {
    const ImagePtr burst = kind.burst.MakeImage();
    burst->name = "burst";
    burst->touchable = false;
    burst->setPlace(place.x, place.y);
    Resize(*burst, place.width, place.height);
    Air(layer()).addChild(burst);
    juggler().tween(run(), *burst, FADE_SECONDS).alpha(0).then([this, burst] {
        burst->dispose();
        BalloonIsDone();
    });
    clickSound_.Play();
}

void BalloonsGift::BalloonIsDone() {
    if (schedule_.Done()) onAnimComplete();
}

}  // namespace game::balloons_boom
