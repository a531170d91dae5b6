#include "framework/features/activity/AnimationJuggler.h"

namespace game {

void AnimationJuggler::pause(Pause reason) {
    const bool stood = paused();
    pauses_.insert(reason);
    if (!stood) held.tell(true);
}

void AnimationJuggler::run(Pause reason) {
    if (pauses_.erase(reason) > 0 && !paused()) held.tell(false);
}

void AnimationJuggler::loop(Scope& scope, NeededSound sound) {
    const auto sounding = std::make_shared<Scope>(&scope);
    const auto follow = [sounding, sound](bool isHeld) {
        sounding->end();
        if (!isHeld) sound.PlayLoop(*sounding);
    };
    held.listen(scope, follow);
    follow(paused());
}

void AnimationJuggler::advance(double seconds) {
    if (!paused()) Clock::advance(seconds);
}

}  // namespace game
