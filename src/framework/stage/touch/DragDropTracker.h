#pragma once

#include "engine/display/LeadingFinger.h"
#include "engine/life/Callback.h"
#include "framework/Common.h"
#include "framework/stage/touch/Tracker.h"

namespace game {

/// Moves its object with the finger and tells the start, each move and the end.
class DragDropTracker : public Tracker {
public:
    /// Takes the object, this tracker and the touch (none when it was lost).
    using Handler = Callback<const DisplayPtr&, DragDropTracker&, const Touch*>;

    DragDropTracker(Handler onStartDrag, Handler onStopDrag = nullptr, Handler onObjMove = nullptr);

    void StartTracking(const DisplayPtr& obj = nullptr);
    void StopTracking(bool disable = false);  // disable: keeps the object for a later start
    void SuspendTracking();
    void ResumeTracking();
    void Pause() override { StopTracking(true); }
    void ResumeOn(const DisplayPtr& item) override { StartTracking(item); }

    DisplayPtr trackedObj() const { return object_.lock(); }

    Value tag;  // the owner's own
    Point TouchStartPoint() const { return finger_.start(); }
    bool BannerOverlappingEnabled = false;
    bool DisableLocationUpdate = false;

private:
    void Listen();
    void Hear(TouchEvent& event);
    void Move(const DisplayPtr& object, const Touch& touch);
    void Tell(const Handler& handler, const DisplayPtr& object, const Touch* touch);

    Handler onStartDrag_, onStopDrag_, onObjMove_;
    std::weak_ptr<DisplayObject> object_;
    bool dragging_ = false;
    LeadingFinger finger_;
    Scope tracking_{nullptr};
};

/// Moves the object by the touch's last step, in the space of the object's parent.
void MoveWithTouch(DisplayObject& object, const Touch& touch);

}  // namespace game
