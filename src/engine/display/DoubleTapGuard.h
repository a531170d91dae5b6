#pragma once

#include <optional>

#include "engine/data/Geometry.h"

namespace engine {

/// A child taps twice, and the screen has changed in between: the second touch was meant for what is gone.
/// For a moment after the guard is raised, such a touch is told to nobody, from its begin to its end.
class DoubleTapGuard {
public:
    void raiseAroundLastTouch(double reach, double seconds);  // the rest of the screen listens at once
    void raiseOver(const Rect& area, double seconds);
    bool covers(Point place) const { return left_ > 0 && area_.contains(place); }

    // The side of the touches and the loop.
    void touchedAt(Point place) { last_ = place; }
    void advance(double passed) { left_ -= passed; }

private:
    std::optional<Point> last_;
    Rect area_;
    double left_ = 0;
};

}  // namespace engine
