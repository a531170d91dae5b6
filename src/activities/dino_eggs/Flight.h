#pragma once

#include "engine/data/Geometry.h"

namespace game::dino_eggs {

/// The way of a baby out of the stage: towards the farther side, one up for two across.
struct Flight {
    bool toRight;
    engine::Point target;  // of its top-left corner
    double seconds;
};

/// Of a baby that is `size` pixels wide and high.
Flight FlightFrom(const engine::Rect& egg, double size, double stageWidth);

}  // namespace game::dino_eggs
