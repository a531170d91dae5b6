#pragma once

#include <vector>

#include "framework/Common.h"

/// Where the aliens come down. All in stage pixels; an alien's place is its top-left corner.
namespace game::aliens {

/// On the middle of the bottom edge. It keeps its shape: `scaleX` counts across and down.
Rect EarthBounds(double stageWidth, double stageHeight, double scaleX);

/// Fourteen places on the earth, new for each run: their x and their y are shuffled apart.
std::vector<Point> LandingPoints(const Rect& earth, double alienHeight);

/// What pulls a fall to one side of its landing point, halfway down.
Point ControlPoint(Point landing, double stageWidth, double stageHeight);

}  // namespace game::aliens
