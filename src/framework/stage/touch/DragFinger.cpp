#include "framework/stage/touch/DragFinger.h"

#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

void DragFinger::Begin(const Touch& touch) {
    id_ = touch.id;
    start_ = touch.global;
    since_ = Loop::current().milliseconds();
    hasStrayed_ = false;
}

const Touch* DragFinger::Follow(const TouchEvent& event, const DisplayObject& thing) {
    const Touch* touch = event.withId(id_);
    if (!touch) return nullptr;
    const Point way{touch->global.x - start_.x, touch->global.y - start_.y};
    hasStrayed_ |= std::max(std::abs(way.x), std::abs(way.y)) > ButtonClickTracker::MAX_DRAG_DIST();
    if (hasStrayed_) return touch;

    const bool isResting = Loop::current().milliseconds() - since_ >= ButtonClickTracker::RESTING_MS;
    for (const Touch& other : event.touches) {
        const bool takesOver = touch->isDown() ? isResting && other.phase == Touch::began : other.isDown();
        if (other.id == id_ || !takesOver || !other.target->within(thing)) continue;
        Begin(other);
        return &other;
    }
    return touch;
}

}  // namespace game
