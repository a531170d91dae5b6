#pragma once

#include "engine/display/LeadingFinger.h"
#include "engine/life/Callback.h"
#include "framework/Common.h"
#include "framework/stage/touch/Tracker.h"

namespace game {

/// Leaves the touched object in place and drags an image: a fresh copy of a given one, or that one itself.
/// What becomes of it after the drop is the stop callback's business.
class DragDropImageTracker : public Tracker {
public:
    /// Takes the dragged image, this tracker and the touched object.
    using Handler = Callback<const DisplayPtr&, DragDropImageTracker&, const DisplayPtr&>;

    DragDropImageTracker(Handler onStartDrag, Handler onStopDrag = nullptr, Handler onObjMove = nullptr,
                         bool isImageCloneRequired = true);

    void StartTracking(const DisplayPtr& obj = nullptr, const ImagePtr& image = nullptr,
                       const ContainerPtr& parent = nullptr);
    void StopTracking(bool invalidateTrackingInfo = false);
    void Clear();  // destroys the touched object, the image and the dragged one
    void Pause() override { StopTracking(false); }  // here true forgets
    void ResumeOn(const DisplayPtr& item) override { StartTracking(item); }

    DisplayPtr TrackedObject() const { return object_.lock(); }
    ImagePtr ImageToDragClone() const { return source_; }
    const std::optional<Touch>& CurrentTouch() const { return touch_; }
    Point TouchStartPoint() const { return finger_.start(); }

    Value Tag;                         // the owner's own
    std::function<ImagePtr()> Choose;  // the image, as each drag starts; none: the given one
    bool DisableLocationUpdate = false;
    bool DisableStartDragY = false;  // a swipe up or down doesn't start a drag

private:
    void Hear(TouchEvent& event);
    void Begin(const Touch& touch);
    void Follow(const Touch& touch);
    void Move(Touch touch);
    void MakeDragged(const Touch& touch);
    void Drop(bool lost);
    void Tell(const Handler& handler);

    Handler onStartDrag_, onStopDrag_, onObjMove_;
    bool cloneRequired_;
    std::weak_ptr<DisplayObject> object_;
    ImagePtr source_, dragged_;
    std::weak_ptr<Container> parent_;
    std::optional<Touch> touch_;
    struct Drag {};
    std::shared_ptr<Drag> drag_;  // while the finger is down; a callback may end it, or drop the tracker
    std::shared_ptr<Drag> drop_;  // of the last drop, whose callback may drop the tracker too
    LeadingFinger finger_;
    Scope tracking_{nullptr};
};

}  // namespace game
