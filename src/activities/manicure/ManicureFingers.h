#pragma once

#include "framework/Common.h"

namespace game::manicure {

constexpr unsigned NUM_FINGERS = 5;

/// Where the five nails of the hand lie, and which of them a dropped picture means.
class ManicureFingers {
public:
    ManicureFingers(double scale, double xHand, double yHand) : scale_(scale), hand_{xHand, yHand} {}

    /// The first finger of which the object covers more than half a nail, or NONE.
    unsigned OverlappedFinger(const DisplayObject& obj) const;
    void AdjustImagePosition(DisplayObject& image, unsigned fingerId) const;  // fits and tilts it

private:
    Rect OnStage(const Rect& onHand) const;

    double scale_;
    Point hand_;
};

}  // namespace game::manicure
