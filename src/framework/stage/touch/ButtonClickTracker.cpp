/*
 * Turns touches on one display object into clicks. StartTracking listens to the object, and Hear
 * passes each event on to Begin, Follow or End, which keep state_, the finger and the area that it
 * may stray in. A release calls the handler if the finger is still within that area and the touch
 * counts as a tap.
 */
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

ButtonClickTracker::ButtonClickTracker(Handler onButtonClick, Scope* within)
    : handler_(std::move(onButtonClick)), tracking_(within) {}

ButtonClickTracker::~ButtonClickTracker() = default;

unsigned ButtonClickTracker::MAX_DRAG_DIST() {
    return static_cast<unsigned>(Loop::current().stage().tapStray());
}

ButtonClickTracker& ButtonClickTracker::StartTracking(const DisplayPtr& obj) {
    // Without an argument's object the earlier one is used again, which StopTracking keeps if told
    // to disable.
    if (obj) object_ = obj;
    const DisplayPtr object = TrackedObject();
    if (!object) throw Error("No object to Track!!!");
    *running_ = false;
    object->touched.listen(tracking_.anew(), [this](TouchEvent& event) { Hear(event); });
    object->touchable = true;
    return *this;
}

void ButtonClickTracker::StopTracking(bool disable) {
    tracking_.end();
    if (!disable) object_.reset();
}

void ButtonClickTracker::InvokeButtonClickHandler() {
    if (!handler_) return;
    const Handler handler = handler_;  // the tracker may be gone when it returns
    handler(TrackedObject(), *this);
}

void ButtonClickTracker::Hear(TouchEvent& event) {
    const DisplayPtr object = TrackedObject();
    // Touches that arrive while the handler runs are dropped, so a click cannot start another
    // inside itself.
    if (*running_ || !object) return;
    // A pressed button follows its own finger, wherever that is; otherwise a touch on the object
    // counts.
    const Touch* touch = state_ == down ? event.withId(finger_) : event.on(*object);
    for (const Touch& other : event.allOn(*object))
        if (other.phase == Touch::began && (state_ != down || !touch || touch->rests))
            return Begin(other, *object);
    if (!touch) {
        state_ = up;
        return;
    }
    switch (touch->phase) {
        case Touch::hover:
            state_ = over;
            break;
        case Touch::moved:
            Follow(*touch);
            break;
        case Touch::ended:
            End(*touch);
            break;
        default:
            break;
    }
}

void ButtonClickTracker::Begin(const Touch& touch, const DisplayObject& object) {
    finger_ = touch.id;
    // Fixed at the press, so a button that moves or shrinks afterwards does not lose the finger.
    // With a stray of 20, a button from 100 to 200 accepts 80 to 220.
    area_ = object.boundsIn(Loop::current().stage()).grown(MAX_DRAG_DIST());
    state_ = down;
    TouchBeginHandler();
}

void ButtonClickTracker::Follow(const Touch& touch) {
    if (touch.id != finger_) return;
    // Leaving the area releases the button, and the same finger may press it again by coming back.
    if (state_ == down && !area_.contains(touch.global))
        state_ = up;
    else if (state_ == up && area_.contains(touch.global))
        state_ = down;
}

void ButtonClickTracker::End(const Touch& touch) {
    if (state_ != down || touch.id != finger_) return;
    state_ = up;
    if (!touch.isTap()) return;
    // The handler may destroy this tracker, so the flag is reset through a shared copy, after an
    // exception as well.
    const std::shared_ptr<bool> running = running_;
    *running = true;
    try {
        InvokeButtonClickHandler();
    } catch (...) {
        *running = false;
        throw;
    }
    *running = false;
}

}  // namespace game
