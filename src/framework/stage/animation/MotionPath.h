#pragma once

#include "framework/Common.h"

namespace game {

/// Moves an object along a curve, from where it stands through the pull of a control point to a target.
/// A private member of whoever owns the handlers.
class MotionPath {
public:
    using Arrived = Callback<const DisplayPtr&>;
    using Moved = Callback<const DisplayPtr&, double>;  // with the progress, 0 to 1

    MotionPath(Clock& clock, DisplayPtr object, Point target, Point control, double seconds,
               Arrived onCompleteHandler = nullptr, Moved onUpdateHandler = nullptr);

    void StartMotion();  // from where the object stands now
    void StopMotion();   // there; nobody hears of it

    static double CalculateBezierPath(double start, double end, double control, double progress);

private:
    void Step(double percent);

    Clock& clock_;
    DisplayPtr object_;
    Point start_, target_, control_;
    double seconds_;
    Arrived onCompleteHandler_;
    Moved onUpdateHandler_;
    Scope moving_{nullptr};
};

}  // namespace game
