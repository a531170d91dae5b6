#pragma once

#include "framework/Common.h"

namespace game {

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
