#include "framework/stage/touch/LongTouchAndClickTracker.h"

namespace game {

LongTouchAndClickTracker::LongTouchAndClickTracker(ObjectHandler onClick, ObjectHandler onLongTouch)
    : ButtonClickTracker([this](const DisplayPtr& object) { Click(object); }),
      onClick_(std::move(onClick)),
      onLongTouch_(std::move(onLongTouch)) {
    hold_.ticked.listen(pressing_, [this] { Held(); });
}

void LongTouchAndClickTracker::TouchBeginHandler() {
    hold_.reset();
    hold_.start(pressing_);
}

void LongTouchAndClickTracker::Click(const DisplayPtr& object) {
    if (!hold_.running()) return;
    hold_.stop();
    const ObjectHandler onClick = onClick_;
    if (onClick) onClick(object);
}

void LongTouchAndClickTracker::Held() {
    const DisplayPtr object = TrackedObject();
    if (state_ != down || !onLongTouch_ || !object || !object->stage()) return;
    state_ = up;
    const ObjectHandler onLongTouch = onLongTouch_;
    onLongTouch(object);
}

}  // namespace game
