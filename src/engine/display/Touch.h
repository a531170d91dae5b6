#pragma once

#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

/// One finger (or the mouse) now, and as it was told before.
struct Touch {
    enum Phase { hover, began, moved, stationary, ended };

    int id = 0;  // a new one for each touch
    Phase phase = began;
    bool cancelled = false;
    double beganAt = 0;             // by the guard's time
    Point start, global, previous;  // stage pixels
    DisplayPtr target;              // what lay under the finger when it began
    bool mayBeTap = true;           // it is no further from its start than a tap may stray
    bool travels = false;           // it has gone further just now than a hand at rest trembles
    bool rests = false;             // it hasn't for a while
    bool isIdle = false;            // for longer than a tap takes it lay there, and another played

    bool isDown() const { return phase != hover && phase != ended; }
    bool isTap() const { return phase == ended && !cancelled && mayBeTap && !isIdle; }
    Point in(const DisplayObject& space) const { return space.toOwn(global); }
    Point previousIn(const DisplayObject& space) const { return space.toOwn(previous); }
};

/// All present touches, in the order in which they began. One a round for each object at most.
struct TouchEvent {
    const std::vector<Touch>& touches;
    DisplayObject& listener;  // whose notice this is
    bool stopped = false;     // set by a listener: nobody further up hears it

    /// The first touch that began on the object or below it, in that phase; none: in any.
    const Touch* on(const DisplayObject& object) const;
    const Touch* on(const DisplayObject& object, Touch::Phase phase) const;
    std::vector<Touch> allOn(const DisplayObject& object) const;
    const Touch* withId(int id) const;
};

}  // namespace engine
