#include "framework/features/hub/FireworkShow.h"

namespace game {

namespace {

constexpr int PLACE_ON_STAGE = 2;
constexpr double START_DELAY = 0.5, CALM_AFTERWARDS = 1;  // seconds

}  // namespace

FireworkShow::FireworkShow(const Xml& fireworkAnimation, unsigned backgroundSound)
    : fireworks_(FireworkAnimation::Create(fireworkAnimation)), backgroundSound_(backgroundSound) {
    sky_->name = "fireworks";
}

void FireworkShow::Play(Scope& scope, double seconds, std::function<void()> onComplete) {
    Stop();
    afterwards_.end();
    over_.Keep(scope, std::move(onComplete));
    isUser_ = true;
    fireworks_->Load(show_, [this, seconds] { Begin(seconds); });
}

void FireworkShow::Begin(double seconds) {
    Loop& loop = Loop::current();
    loop.stage().addChildAt(sky_, PLACE_ON_STAGE);
    fireworks_->StartFireworks(sky_, backgroundSound_, START_DELAY);
    loop.time().call(show_, seconds, [this] { Stop(); });  // also when the scene has changed meanwhile
    loop.clock().call(afterwards_, seconds + CALM_AFTERWARDS, [this] { over_.Tell(); });
}

void FireworkShow::Stop() {
    show_.end();
    sky_->dispose();
    fireworks_->StopAnimation();
    if (std::exchange(isUser_, false)) fireworks_->Unload();
}

}  // namespace game
