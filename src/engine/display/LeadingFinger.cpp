#include "engine/display/LeadingFinger.h"

namespace engine {

bool LeadingFinger::begin(const TouchEvent& event, const DisplayObject& thing) {
    return !event.withId(id_) && beginNext(event, thing);
}

bool LeadingFinger::beginNext(const TouchEvent& event, const DisplayObject& thing) {
    for (const Touch& touch : event.touches) {
        const bool travels = touch.id != id_ && touch.isDown() && touch.travels;
        if ((touch.phase != Touch::began && !travels) || !touch.target->within(thing)) continue;
        begin(touch);
        return true;
    }
    return false;
}

const Touch* LeadingFinger::follow(const TouchEvent& event, const DisplayObject& thing) {
    const Touch* leader = event.withId(id_);
    if (leader && !leader->mayBeTap) hasLed_ = true;
    if (!leader || (leader->isDown() && leader->travels)) return leader;
    for (const Touch& other : event.touches) {
        if (other.id == id_ || !other.isDown() || !other.target->within(thing)) continue;
        // One that has led it somewhere makes way only for another that does.
        const bool makesWay = hasLed_ ? other.travels && !other.mayBeTap : other.travels || !leader->isDown();
        if (!makesWay) continue;
        begin(other);
        return &other;
    }
    return leader;
}

}  // namespace engine
