#pragma once

#include "framework/Common.h"

namespace game {

/// A place on a way, with the angle that an object has there; -1: none.
struct Path {
    double x = 0, y = 0;
    double Rotate = -1;
};

/// A straight line between two points of its parent. This app has none.
class Line : public Quad {
public:
    Line(Point from, Point to, double thickness, unsigned colour);

    Point from() const { return from_; }
    Point to() const { return to_; }
    double thickness() const { return thickness_; }

private:
    Point from_, to_;
    double thickness_;
};

}  // namespace game
