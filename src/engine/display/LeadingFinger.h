#pragma once

#include "engine/display/Touch.h"

namespace engine {

/// Of all fingers on a thing, the one that leads it. A hand that rests there makes way for a finger that
/// travels, and a second finger that was only a tap hands the thing back.
class LeadingFinger {
public:
    bool begin(const TouchEvent& event, const DisplayObject& thing);  // with the first one that comes
    /// When the last one leads no more, though it may still be down: with a new one, or with another that was
    /// there already and travels.
    bool beginNext(const TouchEvent& event, const DisplayObject& thing);
    const Touch* follow(const TouchEvent& event, const DisplayObject& thing);  // none: it was lost
    int id() const { return id_; }
    Point start() const { return start_; }   // stage pixels
    bool hasLed() const { return hasLed_; }  // it was more than a tap

private:
    void begin(const Touch& touch) { id_ = touch.id, start_ = touch.start, hasLed_ = false; }

    int id_ = 0;
    Point start_;
    bool hasLed_ = false;
};

}  // namespace engine
