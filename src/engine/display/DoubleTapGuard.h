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
    /// What came during a late picture is told before the rounds that follow, and may have come later.
    bool covers(Point place, int following = 0) const {
        return time_ + following * round_ / 2 < end_ && area_.contains(place);
    }
    double sinceLastTouch() const { return time_ - lastBegan_; }  // to its begin

    // The side of the touches and the loop.
    double time() const { return time_; }
    void touchedAt(Point place, double began) { last_ = place, lastBegan_ = began; }
    void advance(double passed) { time_ += round_ = passed; }

private:
    double time_ = 0, round_ = 0;
    std::optional<Point> last_;
    double lastBegan_ = 0;
    Rect area_;
    double end_ = 0;
};

}  // namespace engine
