#pragma once

#include "engine/display/Filter.h"
#include "framework/Common.h"

namespace game::ice_cream {

/// The dark halo that pulses around what matters now, as long as the scope lasts.
inline void PulseGlow(Clock& clock, Scope& scope, DisplayObject& object) {
    const FilterPtr glow = Filter::glow(0x000000, 0.5, 5, 0.9);
    object.setFilter(glow);
    clock.tween(scope, 0.45)
        .number(0.5, 1, [glow](double alpha) { glow->setAlpha(alpha); })
        .repeat(0, 0.2)
        .reverse();
}

}  // namespace game::ice_cream
