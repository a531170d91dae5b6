#pragma once

#include "framework/Common.h"

namespace game {

/// The finger that drags a thing. One that only rests there, as the palm that holds the phone, makes way for
/// the next; and a second one that was only a tap hands the thing back.
class DragFinger {
public:
    void Begin(const Touch& touch);
    const Touch* Follow(const TouchEvent& event, const DisplayObject& thing);  // none: it was lost
    Point start() const { return start_; }                                     // stage pixels

private:
    int id_ = 0;
    Point start_;
    double since_ = 0;
    bool hasStrayed_ = false;
};

}  // namespace game
