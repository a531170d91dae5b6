#pragma once

#include "engine/life/Callback.h"
#include "framework/Common.h"

namespace game {

/// Tells when a press on its object starts and ends; whoever owns it times the hold.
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
    Scope tracking_{nullptr};
};

}  // namespace game
