/*
 * Sends balloons across the stage and ends the activity when the schedule says that the last is
 * done. The schedule calls ShowBalloon with a flight time and a slot, and the slot chooses the
 * kind. A balloon then either leaves the stage or is tapped and replaced by a clip. Both ways end
 * in BalloonIsDone, so a tapped balloon counts as done after its clip, not at the tap.
 */
#include "activities/falling_balloons/BalloonsAnimationGift.h"

#include <algorithm>

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/falling/Air.h"
#include "framework/base/utils/Random.h"

namespace game::falling_balloons {

namespace {

constexpr int USUAL_COUNT = 7;
constexpr double USUAL_MIN_SCALE = 0.7, USUAL_MAX_SCALE = 2.2;
constexpr std::size_t MOST_FPS = 12;

constexpr FallingRules Flights(int count) {
    return {.count = count,
            .sameTimeChance = 0.33,
            .sameTimeCap = 3,
            .gapBase = 1,
            .wideGapBase = 3,
            .fallBase = 7,
            .sprintChance = 0.15};
}

}  // namespace

// A num_balloons of 0 means the usual count, whereas a min_scale or max_scale of 0 is kept, since
// these are asked for their presence.
BalloonsAnimationGift::BalloonsAnimationGift(const Xml& xml)
    : AnimationInterface("balloons_animation",
                         xml.isTrue("play_feedback_sound") ? ANIMATION_PLAY_FEEDBACK_ON_START : 0),
      rises_(xml.attribute("direction") != "down"),
      wishedCount_(xml.whole("num_balloons") ? xml.whole("num_balloons") : USUAL_COUNT),
      scale_(PictureScale(xml)),
      minScale_(xml.has("min_scale") ? xml.number("min_scale") : USUAL_MIN_SCALE),
      maxScale_(xml.has("max_scale") ? xml.number("max_scale") : USUAL_MAX_SCALE),
      fps_(xml.number("fps")),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      scenery_(needs(), xml.child("scenery")),
      clickSound_(needs().Sound(xml.child("click_sound"))) {
    for (const Xml& balloon : xml.children("balloon"))
        kinds_.push_back({balloon.attribute("full_image"), balloon.attribute("images_prefix")});
    // ShowBalloon takes the slot modulo the number of kinds, which must therefore not be 0.
    if (kinds_.empty()) throw Error("falling_balloons needs a balloon");
}

void BalloonsAnimationGift::Run() {
    for (const Kind& kind : kinds_) {  // a missing picture would leave the count open: fail at the start
        sheet_.texture(kind.fullImage);
        sheet_.textures(kind.imagesPrefix);
    }
    scenery_.Show(juggler(), run(), layer());
    // With 9 kinds and 7 balloons wished, 9 fly, so that no kind is left out.
    schedule_.Start(juggler(), run(), Flights(std::max(wishedCount_, static_cast<int>(kinds_.size()))),
                    [this](double seconds, int slot) { ShowBalloon(seconds, slot); });
}

void BalloonsAnimationGift::ShowBalloon(double seconds, int slot) {
    // With three kinds, slots 0, 1, 2 and 3 take kinds 0, 1, 2 and 0.
    const Kind& kind = kinds_[slot % kinds_.size()];
    const ImagePtr balloon = sheet_.MakeImage(kind.fullImage);
    balloon->name = std::to_string(slot);
    // A picture scale of 0.5 with the usual limits gives sizes from 0.35 to 1.1.
    balloon->setScale(scale_ * Utils::RandomRange(minScale_, maxScale_));
    Air(layer()).addChild(balloon);
    FlyAcross(juggler(), run(), balloon,
              {.seconds = seconds,
               .rises = rises_,
               .onPopped = [this, kind](const Rect& place) { BalloonClicked(kind, place); },
               .onLeft = [this] { BalloonIsDone(); }});
}

void BalloonsAnimationGift::BalloonClicked(const Kind& kind, const Rect& place) {
    const std::size_t frames = sheet_.textures(kind.imagesPrefix).size();
    // Without a given fps, 8 frames run at 8 fps and take one second, while 24 frames are held to
    // 12 fps and take two.
    const ClipPtr pop = sheet_.MakeClip(kind.imagesPrefix, fps_ > 0 ? fps_ : std::min(frames, MOST_FPS));
    // The clip takes over the place and size the balloon had when tapped, whatever its random
    // scale was.
    pop->setPlace(place.x, place.y);
    Resize(*pop, place.width, place.height);
    Air(layer()).addChild(pop);
    PlayOnce(juggler(), run(), *pop, [this] { BalloonIsDone(); });
    clickSound_.Play();
}

void BalloonsAnimationGift::BalloonIsDone() {
    if (schedule_.Done()) onAnimComplete();
}

}  // namespace game::falling_balloons
