#include "framework/features/decoration/DecorationItemTracker.h"

#include <cmath>

#include "framework/stage/touch/AvoidBannerOverlapping.h"
#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game {

DecorationItemTracker::DecorationItemTracker(Handler onStartTouch, Handler onStartDrag, Handler onStopDrag)
    : onStartTouch_(std::move(onStartTouch)),
      onStartDrag_(std::move(onStartDrag)),
      onStopDrag_(std::move(onStopDrag)) {}

void DecorationItemTracker::StartTracking(const DisplayPtr& obj) {
    StopTracking(true);
    if (obj) object_ = obj;
    const DisplayPtr object = TrackedObject();
    if (!object) throw Error("No object to Track!!!");
    object->buttonCursor = true;
    object->touched.listen(tracking_, [this](TouchEvent& event) { Hear(event); });
}

void DecorationItemTracker::StopTracking(bool disable) {
    tracking_.end();
    state_ = State::idle;
    finger_ = {};  // it may wait for its turn: one item of a strip is out at a time
    if (!disable) object_.reset();
}

void DecorationItemTracker::Hear(const TouchEvent& event) {
    const DisplayPtr object = event.listener.shared_from_this();
    if (state_ == State::idle) {
        if (finger_.beginNext(event, *object)) Begin(object);
        return;
    }
    const Touch* touch = finger_.follow(event, *object);
    if (touch && touch->phase != Touch::ended) {
        if (touch->phase == Touch::moved) Follow(object, *touch);
        return;
    }
    const bool moved = state_ == State::moving;
    if (moved && touch) Follow(object, *touch);
    state_ = State::idle;
    if (moved) Tell(onStopDrag_, object);
}

void DecorationItemTracker::Begin(const DisplayPtr& object) {
    state_ = State::touched;
    objectStart_ = object->toGlobal({object->pivotX(), object->pivotY()});
    Tell(onStartTouch_, object);
}

void DecorationItemTracker::Follow(const DisplayPtr& object, Touch touch) {
    if (state_ == State::touched) {
        if (std::abs(touch.global.y - TouchStartPoint().y) < ButtonClickTracker::MAX_DRAG_DIST()) return;
        state_ = State::moving;
        touch.previous = TouchStartPoint();
        const std::weak_ptr<Tracker> self = Weak();
        Tell(onStartDrag_, object);
        if (self.expired() || state_ != State::moving) return;
    }
    MoveWithTouch(*object, touch);
    AvoidBannerOverlapping(*object, touch);
}

void DecorationItemTracker::Tell(Handler handler, const DisplayPtr& object) {
    if (handler) handler(object, *this);
}

}  // namespace game
