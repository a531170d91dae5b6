#pragma once

#include "framework/Common.h"

/// The two figures of the math bonus. Both are drawn facing left.
namespace game::math_bonus {

/// Rolls from edge to edge along one line, until it is sent off.
class Shooter {
public:
    Shooter(Clock& clock, Scope& scope, ClipPtr clip);  // from the middle, at the clip's height and scale

    Rect bounds() const { return clip_->bounds(); }
    double scale() const { return clip_->scaleY(); }
    void Leave();

private:
    void Patrol(double seconds);

    Clock& clock_;
    const ClipPtr clip_;
    Scope life_;
};

/// Carries the prize from where a container was caught to the farther edge, and is disposed there.
/// Clip and prize keep their scales. The caller shows it.
ContainerPtr StartRunner(Clock& clock, Scope& scope, const ClipPtr& clip, const ImagePtr& prize, Point from);

}  // namespace game::math_bonus
