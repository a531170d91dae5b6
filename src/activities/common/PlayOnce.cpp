/*
 * Runs a clip through once on the clock, then disposes it and calls onGone if there is one.
 */
#include "activities/common/PlayOnce.h"

namespace game {

void PlayOnce(Clock& clock, Scope& scope, Clip& clip, std::function<void()> onGone) {
    clip.touchable = false;
    clip.setLoop(false);
    clip.passed.listen(scope, [onGone](Clip& played) {
        played.dispose();
        if (onGone) onGone();
    });
    clock.add(scope, clip);
}

}  // namespace game
