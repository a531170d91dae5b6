#include "activities/rockets/RocketsActivity.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/sound/SoundsGroup.h"

namespace game::rockets {

namespace {

constexpr double FLAME_FPS = 12;
constexpr double LONGEST_DELAY = 5, FASTEST_RISE = 2, SLOWEST_RISE = 5, LAUNCH_SECONDS = 0.5;
constexpr double STOP_DELAY = 1;  // for a host that doesn't stop it

}  // namespace

RocketsActivity::RocketsActivity(const Xml& xml)
    : AnimationInterface("rocket",
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (xml.isTrue("play_feedback_sound") ? ANIMATION_PLAY_FEEDBACK_ON_START : 0)),
      slots_(xml.whole("rockets_count")),
      scale_(PictureScale(xml)),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      scenery_(needs(), xml.child("scenery")),
      sounds_(needs().Sounds(xml.child("rocket_sounds"))) {
    for (const Xml& rocket : xml.child("rockets").children("rocket"))
        prefixes_.push_back(rocket.attribute("texture_prefix"));
}

void RocketsActivity::Run() {
    scenery_.Show(juggler(), run(), layer());
    left_ = prefixes_.empty() ? 0 : slots_ - 1;
    for (int slot = 0; slot < left_; ++slot) MakeRocket(slot);
    if (left_ <= 0) juggler().call(run(), 0, [this] { onAnimComplete(); });
}

void RocketsActivity::MakeRocket(int slot) {
    const ClipPtr rocket = sheet_.MakeClip(OneOf(prefixes_), FLAME_FPS);
    rocket->name = "rocket_" + std::to_string(slot);
    rocket->setScale(scale_);
    rocket->setPlace(StageWidth() / slots_ * slot, StageHeight());
    layer().addChild(rocket);
    juggler().add(run(), *rocket);

    const double delay = Between(0, LONGEST_DELAY);
    const Tween rise = FlyOut(rocket, Between(FASTEST_RISE, SLOWEST_RISE), linear).delay(delay);
    OnTap(run(), rocket, [this, rise](const DisplayPtr& tapped) {
        if (!rise) return;  // launched before
        rise.remove();
        OnRocketClick(tapped);
    });
}

void RocketsActivity::OnRocketClick(const DisplayPtr& rocket) {
    sounds_.PlayRandomSound();
    FlyOut(rocket, LAUNCH_SECONDS, easeInBack);
}

Tween RocketsActivity::FlyOut(const DisplayPtr& rocket, double seconds, Transition transition) {
    return juggler().tween(run(), *rocket, seconds, transition).y(-rocket->height()).then([this, rocket] {
        RocketAnimationComplete(*rocket);
    });
}

void RocketsActivity::RocketAnimationComplete(DisplayObject& rocket) {
    rocket.dispose();
    if (--left_ > 0) return;
    juggler().call(run(), STOP_DELAY, [this] { StopAnimation(); });
    onAnimComplete();
}

}  // namespace game::rockets
