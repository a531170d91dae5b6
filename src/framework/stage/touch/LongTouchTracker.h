#pragma once

#include "engine/life/Callback.h"
#include "framework/Common.h"

namespace game {

/// Tells when a press on its object starts, and when it ends: the finger is lifted, or has strayed further
/// from the object than a tap may. Whoever owns it times the hold.
class LongTouchTracker {
public:
    using Handler = Callback<const DisplayPtr&>;

    LongTouchTracker(Handler onStartTouch, Handler onStopTouch);

    void StartTracking(const DisplayPtr& obj = nullptr);
    void StopTracking();

    DisplayPtr trackedObj() const { return object_.lock(); }
    const std::optional<Touch>& touch() const { return touch_; }  // of the last event

private:
    void Hear(TouchEvent& event);
    void Change(bool pressed, const DisplayPtr& object);

    Handler onStartTouch_, onStopTouch_;
    std::weak_ptr<DisplayObject> object_;
    std::optional<Touch> touch_;
    bool pressed_ = false;
    Rect area_;  // where the press may wander, in stage pixels
    Scope tracking_{nullptr};
};

}  // namespace game
