#pragma once

#include <memory>

#include "engine/life/Callback.h"
#include "framework/Common.h"
#include "framework/stage/touch/Tracker.h"

namespace game {

/// Recognises a tap on one object, and lets a child's finger wander a little.
/// A member of whoever owns the handler.
class ButtonClickTracker : public Tracker {
public:
    using Handler = Callback<const DisplayPtr&, ButtonClickTracker&>;

    /// Whoever doesn't keep it as a member gives it a scope: no tap is heard after that has ended.
    explicit ButtonClickTracker(Handler onButtonClick, Scope* within = nullptr);
    ~ButtonClickTracker() override;

    /// How far a tap, a drag's start or a swipe may stray: whole stage pixels, 40 of 768 on the shorter side.
    static unsigned MAX_DRAG_DIST();

    virtual ButtonClickTracker& StartTracking(const DisplayPtr& obj = nullptr);  // none: the one it had
    virtual void StopTracking(bool disable = false);  // disable: keeps the object for a later start

    DisplayPtr TrackedObject() const { return object_.lock(); }
    void SetTrackedObject(const DisplayPtr& obj) { object_ = obj; }
    void InvokeButtonClickHandler();  // as if the object had been tapped

    void Pause() override { StopTracking(true); }
    void ResumeOn(const DisplayPtr& item) override { StartTracking(item); }
    void Tap() override { InvokeButtonClickHandler(); }

protected:
    enum State { up, down, over, disabled };

    virtual void TouchBeginHandler() {}

    State state_ = up;

private:
    void Hear(TouchEvent& event);
    void Begin(const Touch& touch, const DisplayObject& object);
    void Follow(const Touch& touch);
    void End(const Touch& touch);

    Handler handler_;
    std::weak_ptr<DisplayObject> object_;
    Rect area_;  // where the press may wander, in stage pixels
    int finger_ = 0;
    std::shared_ptr<bool> running_ =
        std::make_shared<bool>(false);  // outlives a handler that drops the tracker
    Scope tracking_;
};

}  // namespace game
