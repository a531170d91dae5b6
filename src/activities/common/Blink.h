#pragma once

#include "framework/Common.h"

namespace game {

/// Fades out and in again, in half a second each time, and ends visible. It takes the place of the object's
/// other tweens on that clock, so a blinking that is under way begins anew.
void Blink(Clock& clock, Scope& scope, DisplayObject& object, int times);

}  // namespace game
