/*
 * Moves an object along a quadratic Bezier curve by a tween on the given clock. StartMotion notes
 * the start, and each tween value goes through Step to a place on the curve. At the end the object
 * is put on the target itself, before the handler hears of it.
 */
#include "framework/stage/animation/MotionPath.h"

#include <cmath>

namespace game {

MotionPath::MotionPath(Clock& clock, DisplayPtr object, Point target, Point control, double seconds,
                       Arrived onCompleteHandler, Moved onUpdateHandler)
    : clock_(clock),
      object_(std::move(object)),
      target_(target),
      control_(control),
      seconds_(seconds),
      onCompleteHandler_(std::move(onCompleteHandler)),
      onUpdateHandler_(std::move(onUpdateHandler)) {}

// The curve leans towards the control point without having to reach it: from 0 to 50 with control
// 100, a progress of 0.5 gives 0 + 50 + 12.5 = 62.5.
double MotionPath::CalculateBezierPath(double start, double end, double control, double progress) {
    const double left = 1 - progress;
    return left * left * start + 2 * left * progress * control + progress * progress * end;
}

void MotionPath::StartMotion() {
    start_ = {object_->x(), object_->y()};
    clock_.tween(moving_.anew(), seconds_)
        .number(0, 100, [this](double percent) { Step(percent); })
        .then([this] {
            const DisplayPtr object = object_;  // the path may be gone when the handler returns
            const Arrived arrived = onCompleteHandler_;
            object->setPlace(target_.x, target_.y);
            if (arrived) arrived(object);
        });
}

void MotionPath::StopMotion() { moving_.end(); }

// In steps of a whole percent.
void MotionPath::Step(double percent) {
    // 37.9 percent counts as 0.37.
    const double progress = std::floor(percent) / 100;
    const DisplayPtr object = object_;
    const Moved moved = onUpdateHandler_;
    object->setPlace(CalculateBezierPath(start_.x, target_.x, control_.x, progress),
                     CalculateBezierPath(start_.y, target_.y, control_.y, progress));
    if (moved) moved(object, progress);
}

}  // namespace game
