#pragma once

#include "engine/data/Geometry.h"

namespace game::meteors {

/// The straight way of a meteor's top-left corner: from one half of the sky down to the other.
struct Crossing {
    engine::Point from, to;
};

/// What begins or ends beside the stage does so near its top or its bottom, and passes through the side.
Crossing RandomCrossing(double stageWidth, double stageHeight, double meteorHeight);

}  // namespace game::meteors
