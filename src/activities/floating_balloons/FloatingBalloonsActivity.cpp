#include "activities/floating_balloons/FloatingBalloonsActivity.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::floating_balloons {

namespace {

constexpr double USUAL_MIN_SCALE = 0.5, USUAL_MAX_SCALE = 1;
constexpr double SLOT_SHARE = 0.9;  // of a balloon's width: neighbours overlap a little
constexpr double CONTRARY_CHANCE = 0.1;
constexpr double LONGEST_DELAY = 0.5, SHRINK_SECONDS = 0.3;

double AnyRotation() { return Between(0, 2 * std::numbers::pi); }

/// A resting palm trembles, is told along with every other finger, and must not take that one's turn.
bool IsStroke(const Touch& touch) {
    return touch.phase != Touch::hover && touch.phase != Touch::stationary && !touch.rests &&
           !touch.cancelled;
}

}  // namespace

FloatingBalloonsActivity::FloatingBalloonsActivity(const Xml& xml)
    : AnimationInterface("floating_balloons",
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (xml.isTrue("play_feedback_sound") ? ANIMATION_PLAY_FEEDBACK_ON_START : 0)),
      count_(xml.whole("balloon_count")),
      scale_(PictureScale(xml)),
      minScale_(xml.has("min_scale") ? xml.number("min_scale") : USUAL_MIN_SCALE),
      maxScale_(xml.has("max_scale") ? xml.number("max_scale") : USUAL_MAX_SCALE),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      scenery_(needs(), xml.child("scenery")),
      popSound_(needs().Sound(xml.child("balloon_pop_sound"))) {
    for (const Xml& set : xml.child("balloon_sets").children("set"))
        prefixes_.push_back(set.attribute("texture_prefix"));
}

void FloatingBalloonsActivity::Run() {
    scenery_.Show(juggler(), run(), layer());
    layer().addChild(shower_);
    if (!prefixes_.empty()) runGuarded([this] { MakeBalloons(sheet_.textures(OneOf(prefixes_))); });
    if (live_.empty()) juggler().call(run(), 0, [this] { onAnimComplete(); });
    gameInfo().stage().touched.listen(run(), [this](TouchEvent& event) { OnTouch(event); });
}

/// They wait above the stage on one long, slanting line that is wrapped into rows.
void FloatingBalloonsActivity::MakeBalloons(const std::vector<TexturePtr>& set) {
    if (count_ < 2) return;
    for (int i = 0; i < count_ - 1; ++i) live_.push_back(std::make_shared<Image>(OneOf(set)));

    const double width = live_.front()->width() * scale_, height = live_.front()->height() * scale_;
    const double slot = SLOT_SHARE * width, margin = std::fmod(StageWidth(), slot) / 2;
    const double top = -(count_ * slot / StageWidth() + 1) * height;
    for (std::size_t i = 0; i < live_.size(); ++i) {
        const ImagePtr& balloon = live_[i];
        const double along = static_cast<double>(i) * slot;
        balloon->name = "balloon";
        Utils::AlignPivots(*balloon);
        balloon->setPlace(std::fmod(along, StageWidth()) + margin, top + along / StageWidth() * height);
        shower_->addChild(balloon);
        Drop(balloon, width, height);
    }
}

void FloatingBalloonsActivity::Drop(const ImagePtr& balloon, double usualWidth, double usualHeight) {
    balloon->setRotation(AnyRotation());
    const double direction = Between(0, 1) < CONTRARY_CHANCE ? -1 : 1;
    const double size = Between(minScale_, maxScale_);
    balloon->setScale(scale_ * size);

    const double drift = direction * DesignScale() * (1 - size) * usualWidth;
    const double below = StageHeight() + usualHeight;
    const double seconds = (below - balloon->y()) / StageHeight() * FULL_SCREEN_ANIMATION_TIME;
    const Tween fall = juggler().tween(run(), *balloon, seconds).x(balloon->x() + drift).y(below);
    fall.rotation(AnyRotation());
    fall.delay(Between(0, LONGEST_DELAY)).then([this, balloon] { BalloonIsDone(balloon); });
}

void FloatingBalloonsActivity::OnTouch(const TouchEvent& event) {
    if (jugglerPaused()) return;  // the stage also hears the fingers on the exit question
    for (const Touch& touch : event.touches) {
        const ImagePtr balloon = IsStroke(touch) ? Under(touch.global) : nullptr;
        if (!balloon) continue;
        popSound_.Play();
        return BalloonIsDone(balloon);  // one at a time
    }
}

/// Of those whose bounds hold the finger, the one that is seen there, or else the first.
ImagePtr FloatingBalloonsActivity::Under(Point finger) const {
    const DisplayObject* const seen = shower_->hit(finger);
    ImagePtr found;
    for (const ImagePtr& balloon : live_)
        if (balloon->bounds().contains(finger) && (!found || balloon.get() == seen)) found = balloon;
    return found;
}

void FloatingBalloonsActivity::BalloonIsDone(const ImagePtr& balloon) {
    if (std::erase(live_, balloon) == 0) return;  // popped, and now at the end of its fall
    balloon->touchable = false;                   // as it shrinks, a finger takes what is behind it
    juggler()
        .tween(run(), *balloon, SHRINK_SECONDS, easeOut)
        .scale(0)
        .rotation(Utils::RandomRange(1, 2))
        .then([balloon] { balloon->dispose(); });
    if (live_.empty()) onAnimComplete();
}

}  // namespace game::floating_balloons
