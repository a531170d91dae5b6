#include "framework/features/gate/GateHold.h"

#include "framework/features/gate/ParentsControl.h"

namespace game {

GateHold::GateHold(std::function<void()> action)
    : action_(std::move(action)),
      tracker_([this](const DisplayPtr& control) { Begin(*control); }, [this] { End(); }) {}

void GateHold::StartTracking(const DisplayPtr& control, ParentsControl* gate) {
    StopTracking();
    gate_ = gate;
    if (control) tracker_.StartTracking(control);
}

void GateHold::StopTracking() {
    End();
    tracker_.StopTracking();
}

void GateHold::Begin(const DisplayObject& control) {
    if (!gate_) return action_();
    const Rect place = control.boundsIn(Loop::current().stage());
    const auto natural = [](double value) { return static_cast<unsigned>(std::max(value, 0.0)); };
    isCounting_ = true;
    gate_->StartShow(holding_.anew(), natural(place.x), natural(place.y), natural(place.width),
                     natural(place.height), [this] {
                         isCounting_ = false;
                         action_();
                     });
}

void GateHold::End() {
    if (std::exchange(isCounting_, false)) gate_->StopShow();
}

}  // namespace game
