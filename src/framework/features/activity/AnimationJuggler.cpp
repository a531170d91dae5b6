#include "framework/features/activity/AnimationJuggler.h"

#include "framework/base/sound/HeldSound.h"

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

void AnimationJuggler::play(Scope& scope, NeededSound sound, std::function<void()> onEnd) {
    const auto playing = std::make_shared<Scope>(&scope);
    const auto over = [playing, onEnd = std::move(onEnd)] {
        playing->end();
        if (onEnd) onEnd();
    };
    const auto follow = [this, playing, over, sound, start = time(),
                         part = std::make_shared<HeldSound>()](bool isHeld) {
        *part = {};
        if (!isHeld) *part = sound.Play(*playing, over, 1000 * (time() - start));
    };
    held.listen(*playing, follow);
    follow(paused());
}

void AnimationJuggler::advance(double seconds) {
    if (!paused()) Clock::advance(seconds);
}

}  // namespace game
