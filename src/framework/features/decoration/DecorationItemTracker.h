#pragma once

#include "engine/display/LeadingFinger.h"
#include "engine/life/Callback.h"
#include "framework/stage/touch/Tracker.h"

namespace game {

/// Drags an item out of a lying strip. The drag begins when the finger has gone up or down further than a
/// tap may stray, so that a swipe to the side stays the strip's.
class DecorationItemTracker : public Tracker {
public:
    using Handler = Callback<const DisplayPtr&, DecorationItemTracker&>;

    DecorationItemTracker(Handler onStartTouch, Handler onStartDrag, Handler onStopDrag);

    void StartTracking(const DisplayPtr& obj = nullptr);  // none: the one it had
    void StopTracking(bool disable = false);              // disable: keeps the object for a later start
    void Pause() override { StopTracking(true); }
    void ResumeOn(const DisplayPtr& item) override { StartTracking(item); }

    DisplayPtr TrackedObject() const { return object_.lock(); }
    void SetTrackedObject(const DisplayPtr& obj) { object_ = obj; }  // for its next start

    // On the stage, as the present touch began.
    Point TouchStartPoint() const { return finger_.start(); }
    Point ObjectStartPoint() const { return objectStart_; }

private:
    void Hear(const TouchEvent& event);
    void Begin(const DisplayPtr& object);
    void Follow(const DisplayPtr& object, Touch touch);
    void Tell(Handler handler, const DisplayPtr& object);  // a copy: the tracker may be gone when it returns

    const Handler onStartTouch_, onStartDrag_, onStopDrag_;
    std::weak_ptr<DisplayObject> object_;
    enum class State { idle, touched, moving };
    State state_ = State::idle;
    LeadingFinger finger_;
    Point objectStart_;
    Scope tracking_{nullptr};
};

}  // namespace game
