#include "framework/stage/touch/DragDropTracker.h"

#include "framework/stage/display/Display.h"
#include "framework/stage/touch/AvoidBannerOverlapping.h"

namespace game {

void MoveWithTouch(DisplayObject& object, const Touch& touch) {
    Utils::MoveOnStage(object, {touch.global.x - touch.previous.x, touch.global.y - touch.previous.y});
}

DragDropTracker::DragDropTracker(Handler onStartDrag, Handler onStopDrag, Handler onObjMove)
    : onStartDrag_(std::move(onStartDrag)),
      onStopDrag_(std::move(onStopDrag)),
      onObjMove_(std::move(onObjMove)) {}

void DragDropTracker::StartTracking(const DisplayPtr& obj) {
    if (obj) object_ = obj;
    if (!trackedObj()) throw Error("Unexpected flow !!!");
    Listen();
    trackedObj()->touchable = true;
}

void DragDropTracker::StopTracking(bool disable) {
    SuspendTracking();
    if (!disable) object_.reset();
}

void DragDropTracker::SuspendTracking() {
    tracking_.end();
    dragging_ = false;
}

void DragDropTracker::ResumeTracking() { Listen(); }

void DragDropTracker::Listen() {
    const DisplayPtr object = trackedObj();
    if (!object) return;
    dragging_ = false;
    object->buttonCursor = true;
    object->touched.listen(tracking_.anew(), [this](TouchEvent& event) { Hear(event); });
}

void DragDropTracker::Hear(TouchEvent& event) {
    const DisplayPtr object = trackedObj();
    if (!object) return;
    if (!dragging_) {
        if (!finger_.beginNext(event, *object)) return;
        dragging_ = true;
        return Tell(onStartDrag_, object, event.withId(finger_.id()));
    }
    const Touch* touch = finger_.follow(event, *object);
    if (touch && touch->phase == Touch::moved) {
        Move(object, *touch);
        Tell(onObjMove_, object, touch);
    } else if (!touch || touch->phase == Touch::ended) {
        dragging_ = false;
        if (touch) Move(object, *touch);
        Tell(onStopDrag_, object, touch);
    }
}

void DragDropTracker::Move(const DisplayPtr& object, const Touch& touch) {
    if (DisableLocationUpdate) return;
    MoveWithTouch(*object, touch);
    if (!BannerOverlappingEnabled) AvoidBannerOverlapping(*object, touch);
}

void DragDropTracker::Tell(const Handler& handler, const DisplayPtr& object, const Touch* touch) {
    const Handler kept = handler;  // the tracker may be gone when it returns
    if (kept) kept(object, *this, touch);
}

}  // namespace game
