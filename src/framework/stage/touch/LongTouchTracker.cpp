#include "framework/stage/touch/LongTouchTracker.h"

#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

LongTouchTracker::LongTouchTracker(Handler onStartTouch, Handler onStopTouch)
    : onStartTouch_(std::move(onStartTouch)), onStopTouch_(std::move(onStopTouch)) {}

void LongTouchTracker::StartTracking(const DisplayPtr& obj) {
    if (obj) object_ = obj;
    const DisplayPtr object = trackedObj();
    if (!object) throw Error("Unexpected flow !!!");
    pressed_ = false;
    object->buttonCursor = true;
    object->touched.listen(tracking_.anew(), [this](TouchEvent& event) { Hear(event); });
}

void LongTouchTracker::StopTracking() {
    tracking_.end();
    object_.reset();
    pressed_ = false;
}

void LongTouchTracker::Hear(TouchEvent& event) {
    const DisplayPtr object = trackedObj();
    if (!object) return;
    const Touch* touch = event.on(*object);
    touch_ = touch ? std::optional<Touch>(*touch) : std::nullopt;
    const bool isBegun = touch && touch->phase == Touch::began;
    if (pressed_ && (!touch || touch->phase == Touch::ended || !area_.contains(touch->global))) {
        Change(false, object);
    } else if (isBegun && !pressed_) {
        area_ = object->boundsIn(Loop::current().stage()).grown(ButtonClickTracker::MAX_DRAG_DIST());
        Change(true, object);
    }
}

void LongTouchTracker::Change(bool pressed, const DisplayPtr& object) {
    pressed_ = pressed;
    const Handler handler = pressed ? onStartTouch_ : onStopTouch_;
    if (handler) handler(object);
}

}  // namespace game
