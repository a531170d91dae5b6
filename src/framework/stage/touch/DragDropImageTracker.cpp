#include "framework/stage/touch/DragDropImageTracker.h"

#include "framework/stage/display/Display.h"
#include "framework/stage/touch/AvoidBannerOverlapping.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game {

DragDropImageTracker::DragDropImageTracker(Handler onStartDrag, Handler onStopDrag, Handler onObjMove,
                                           bool isImageCloneRequired)
    : onStartDrag_(std::move(onStartDrag)),
      onStopDrag_(std::move(onStopDrag)),
      onObjMove_(std::move(onObjMove)),
      cloneRequired_(isImageCloneRequired) {}

void DragDropImageTracker::StartTracking(const DisplayPtr& obj, const ImagePtr& image,
                                         const ContainerPtr& parent) {
    if (obj) object_ = obj;
    if (image) source_ = image;
    if (parent) parent_ = parent;
    const DisplayPtr object = TrackedObject();
    if (!object) throw Error("Unexpected flow !!!");
    dragged_ = nullptr;
    drag_ = nullptr;
    object->touchable = true;
    object->touched.listen(tracking_.anew(), [this](TouchEvent& event) { Hear(event); });
}

void DragDropImageTracker::StopTracking(bool invalidateTrackingInfo) {
    tracking_.end();
    drag_ = nullptr;
    if (!invalidateTrackingInfo) return;
    object_.reset();
    source_ = dragged_ = nullptr;
}

void DragDropImageTracker::Clear() {
    Utils::Destroy(TrackedObject());
    Utils::Destroy(source_);
    Utils::Destroy(dragged_);
    object_.reset();
    source_ = dragged_ = nullptr;
}

void DragDropImageTracker::Hear(TouchEvent& event) {
    const DisplayPtr object = TrackedObject();
    if (!object) return;
    if (!drag_) {
        if (finger_.beginNext(event, *object)) Begin(*event.withId(finger_.id()));
        return;
    }
    // One that has led an image away keeps it, whoever comes for the next. Only what is touched itself goes
    // on with another hand that takes it.
    const bool isAway = dragged_ && dragged_ != object && finger_.hasLed();
    const Touch* touch = isAway ? event.withId(finger_.id()) : finger_.follow(event, *object);
    touch_ = touch ? std::optional<Touch>(*touch) : std::nullopt;
    if (!touch) {
        Drop(true);
    } else if (touch->phase == Touch::moved) {
        Follow(*touch);
    } else if (touch->phase == Touch::ended) {
        if (dragged_) Move(*touch);
        Drop(false);
    }
}

void DragDropImageTracker::Begin(const Touch& touch) {
    touch_ = touch;
    drag_ = std::make_shared<Drag>();
    dragged_ = nullptr;
}

void DragDropImageTracker::Follow(const Touch& touch) {
    const std::weak_ptr<Drag> drag = drag_;
    Move(touch);
    if (drag.expired() || !dragged_) return;
    Tell(onObjMove_);
    if (!drag.expired()) AvoidBannerOverlapping(*dragged_, touch);
}

void DragDropImageTracker::Move(Touch touch) {
    if (DisableLocationUpdate) return;
    const std::weak_ptr<Drag> drag = drag_;
    if (!dragged_) {
        MakeDragged(touch);
        touch.previous = touch.start;  // it may have come while another one was still out
    }
    if (drag.expired() || !dragged_) return;
    MoveWithTouch(*dragged_, touch);
    AvoidBannerOverlapping(*dragged_, touch);
}

void DragDropImageTracker::MakeDragged(const Touch& touch) {
    const DisplayPtr object = TrackedObject();
    if (Choose) source_ = Choose();
    if (!source_ || !object) return;
    if (DisableStartDragY && std::abs(touch.global.y - TouchStartPoint().y) > 0.02 * source_->height())
        return;
    dragged_ = cloneRequired_ ? Utils::CloneImage(*source_) : source_;
    if (const ContainerPtr parent = parent_.lock(); parent && cloneRequired_) parent->addChild(dragged_);
    dragged_->setPlace(object->x(), object->y());
    Tell(onStartDrag_);
}

void DragDropImageTracker::Drop(bool lost) {
    drag_ = nullptr;
    if (!dragged_) return;
    if (lost) touch_.reset();
    drop_ = std::make_shared<Drag>();
    const std::weak_ptr<Drag> drop = drop_;
    Tell(onStopDrag_);
    if (!drop.expired()) dragged_ = nullptr;
}

void DragDropImageTracker::Tell(const Handler& handler) {
    const Handler kept = handler;  // the tracker may be gone when it returns
    if (kept) kept(DisplayPtr(dragged_), *this, TrackedObject());
}

}  // namespace game
