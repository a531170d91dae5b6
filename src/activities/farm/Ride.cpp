/*
 * Takes a machine through the rows one after another. It drives in from the left by itself, is
 * then pushed to the right by the finger, and drives off once IsThrough agrees. Derived classes
 * act through Arrived, Moved, LeavesRow and LeftField. Touches are tracked just between arrival
 * and driving out, so they do not disturb the tweens.
 */
#include "activities/farm/Ride.h"

#include "activities/common/Placing.h"

namespace game::farm {

namespace {

constexpr double DRIVE_SECONDS = 1;
constexpr double STRIDE = 0.25;  // of its width: it leaps over no plant, however quick the finger is

}  // namespace

Ride::Ride(Field& field, std::function<void()> onDone)
    : field_(field),
      onDone_(std::move(onDone)),
      push_(
          nullptr, [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { Slide(touch); },
          [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { Slide(touch); }) {
    push_.DisableLocationUpdate = true;
}

// Derived constructors call this at their end: it reaches WaitingX, whose override is not yet in
// force while Ride itself is being constructed.
void Ride::Start(const DisplayPtr& machine) {
    machine_ = machine;
    size_ = machine->bounds();
    field_.layer.addChild(machine);
    DriveIn();
}

void Ride::DriveIn() {
    machine_->setPlace(-size_.width, row().ridingLine - size_.height);
    field_.clock.tween(driving_, *machine_, DRIVE_SECONDS).x(WaitingX()).then([this] {
        Arrived();
        push_.StartTracking(machine_);
    });
}

void Ride::Slide(const Touch* touch) {
    if (!touch) return;
    const double stride = STRIDE * width();
    // With a width of 200, a push of 120 becomes steps of 50, 50 and 20, with Moved after each. A
    // push to the left moves nothing.
    for (double way = touch->global.x - touch->previous.x; way > 0; way -= stride) {
        machine_->setX(machine_->x() + std::min(way, stride));
        Moved();
    }
    if (IsThrough(touch->phase == Touch::ended)) DriveOut();
}

void Ride::DriveOut() {
    push_.StopTracking();
    LeavesRow();
    field_.clock.tween(driving_, *machine_, DRIVE_SECONDS).x(StageWidth()).then([this] {
        if (++row_ < NUM_FARMING_ROWS) return DriveIn();
        machine_->dispose();
        // Must come before the callback, after which this object may no longer exist.
        LeftField();
        const auto onDone = onDone_;  // it may end the play, and this ride with it
        onDone();
    });
}

}  // namespace game::farm
