/*
 * Shows a straight line as a quad, as wide as the line is thick and as high as its points are
 * apart.
 */
#include "framework/stage/display/Line.h"

#include <cmath>
#include <numbers>

namespace game {

Line::Line(Point from, Point to, double thickness, unsigned colour)
    : Quad(thickness, std::hypot(to.x - from.x, to.y - from.y), colour),
      from_(from),
      to_(to),
      thickness_(thickness) {
    setPlace(from.x, from.y);
    // An unturned quad extends downwards, so a line to the right, at angle 0, needs 270 degrees.
    setRotation(std::atan2(to.y - from.y, to.x - from.x) + 1.5 * std::numbers::pi);
    setVisible(from != to);
}

}  // namespace game
