#pragma once

#include "framework/Common.h"

namespace game {

/// The layer's container for pictures that fly over each other. It is made for the first of them, in front of
/// all that the layer holds by then. A finger on their rectangles, which have clear corners, takes the picture
/// that it sees there, or else the topmost.
Container& Air(Container& layer);

}  // namespace game
