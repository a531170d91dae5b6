#include "activities/common/Blink.h"

namespace game {

namespace {

constexpr double FADE_SECONDS = 0.25;

}  // namespace

void Blink(Clock& clock, Scope& scope, DisplayObject& object, int times) {
    clock.removeTweens(object);
    object.setAlpha(1);
    clock.tween(scope, object, FADE_SECONDS).alpha(0).repeat(2 * times).reverse();
}

}  // namespace game
