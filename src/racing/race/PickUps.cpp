#include "racing/race/PickUps.h"

#include "framework/features/info/GameInfo.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

void PickUps::Begin(const ContainerPtr& layer, const TexturePtr& rocket, ObstaclesManager& obstacles) {
    now_ = {.layer = layer, .rocket = rocket, .obstacles = &obstacles};
}

/// What it has collected stays readable until the next race.
void PickUps::End() {
    race_.end();
    if (!now_.layer) return;
    EndBoost();
    now_.obstacles->MagnetEffectEnd();
    effects_.Stop(RaceEffects::shield);
    now_.layer = nullptr;
    now_.rocket = nullptr;
}

Point PickUps::HalfWayTo(const DisplayObject& item) const {
    return {(item.x() + car_.place().x) / 2, (item.y() + car_.place().y) / 2};
}

void PickUps::AddCoin(const DisplayObject& item, bool animate) {
    if (animate) effects_.Sparkle(item.boundsIn(*now_.layer));
    headUp_.ShowNumber("coins_count", ++now_.coins);
    sounds_.Play("coins_collect_sound");
}

void PickUps::AnimatePulse(const DisplayObject& image) {
    effects_.Pulse(image.boundsIn(*now_.layer).centre());
}

// The magnet

void PickUps::SetMagnetMode() {
    sounds_.Play("magnet_sound");
    headUp_.magnet.RunDown(gameClock_, [this] { now_.obstacles->MagnetEffectEnd(); });
}

void PickUps::ClearMagnetMode() { headUp_.magnet.Rest(); }

// The shield

void PickUps::AddShieldEffect() {
    effects_.Start(RaceEffects::shield);
    sounds_.Play("shield_sound");
}

void PickUps::RemoveShieldEffect(const DisplayObject& item) {
    effects_.Stop(RaceEffects::shield);
    sounds_.Play("explosion_sound");
    effects_.Explode(HalfWayTo(item), gameClock_);
}

// Rockets

void PickUps::AddRocket() {
    headUp_.ShowNumber("rocket_num", ++now_.rockets);
    sounds_.Play("coin_sound");
}

void PickUps::FireRocket() {
    if (now_.rockets == 0) return;
    IgnoreSecondHalf();  // it would waste another one
    sounds_.Play("rocket_sound");
    headUp_.ShowNumber("rocket_num", --now_.rockets);
    const auto rocket = std::make_shared<Image>(now_.rocket);
    rocket->name = "rocket";
    rocket->setPivot(rocket->width() / 2, rocket->height() / 2);
    rocket->setScale(GameInfo::gloablGameInfo().scale());
    rocket->setPlace(car_.place().x, car_.place().y);
    rocket->touchable = false;
    now_.layer->addChild(rocket);
    gameClock_.tween(race_, *rocket, 1).y(-rocket->height() / 2);
    now_.obstacles->TriggeredRocket(rocket);
}

void PickUps::RocketHit(const DisplayObject& item) {
    effects_.Explode({item.x(), item.y()}, gameClock_);
    sounds_.Play("explosion_sound");
}

// The boost

void PickUps::AddSpeed() {
    headUp_.ShowNumber("speed_num", ++now_.speedCharges);
    sounds_.Play("coin_sound");
}

void PickUps::StartBoost() {
    if (IsBoosting() || now_.speedCharges == 0) return;
    now_.obstacles->SetSpeedPlayerMode();
    headUp_.ShowNumber("speed_num", --now_.speedCharges);
    effects_.Start(RaceEffects::speed);
    if (const ClipPtr& status = headUp_.boost.clip()) now_.layer->addChild(status);
    headUp_.boost.RunDown(gameClock_, [this] { EndBoost(); });
}

void PickUps::EndBoost() {
    effects_.Stop(RaceEffects::speed);
    now_.obstacles->ClearSpeedPlayerMode();
    headUp_.boost.Rest();
}

}  // namespace game
