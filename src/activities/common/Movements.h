#pragma once

#include "framework/Common.h"

namespace game {

/// Fades out and in again, in half a second each time, and ends visible. It takes the place of the object's
/// other tweens on that clock, so a blinking that is under way begins anew.
void Blink(Clock& clock, Scope& scope, DisplayObject& object, int times);

/// A burst, a puff, a crack: the clip lets touches through, plays to its end and is disposed. Then `onGone`
/// is called.
void PlayOnce(Clock& clock, Scope& scope, Clip& clip, std::function<void()> onGone = nullptr);

struct BalloonFlight {
    double seconds;
    bool rises = true;                                // else it falls
    std::function<void(const Rect& place)> onPopped;  // where it was when it was tapped
    std::function<void()> onLeft;
};

/// A balloon, or what floats like one, in its final size crosses the stage in a straight line, at a place
/// left to chance, from out of view to out of view. Tapped or not, it is disposed, and then one of the two
/// callbacks comes.
void FlyAcross(Clock& clock, Scope& scope, const DisplayPtr& balloon, const BalloonFlight& flight);

}  // namespace game
