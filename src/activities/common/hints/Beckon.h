#pragma once

#include "framework/stage/animation/AnimationColllection.h"

namespace game {

/// It breathes among its still neighbours: this is the one to tap.
inline void Beckon(Clock& clock, Scope& scope, DisplayObject& thing) {
    constexpr double SCALE = 1.07, SECONDS = 0.6;
    AnimationColllection::PumpForever(clock, scope, thing, SCALE, SECONDS);
}

}  // namespace game
