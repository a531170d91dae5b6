#include "activities/common/SidewaysDrag.h"

#include "activities/common/Placing.h"

namespace game {

SidewaysDrag::SidewaysDrag(double overhang, Handlers handlers)
    : overhang_(overhang), handlers_(std::move(handlers)) {}

void SidewaysDrag::StartTracking(DisplayObject& thing) {
    isHeld_ = false;
    thing.touchable = true;
    thing.buttonCursor = true;
    thing.touched.listen(tracking_.anew(), [this](TouchEvent& event) { Hear(event); });
}

void SidewaysDrag::Hear(TouchEvent& event) {
    DisplayObject& thing = event.listener;
    finger_.begin(event, thing);
    if (const Touch* finger = finger_.follow(event, thing)) {
        const double width = thing.width(), over = overhang_ * width;
        const double way = finger->global.x - finger->previous.x;
        thing.setX(std::clamp(thing.x() + way, -over, StageWidth() - width + over));
        if (handlers_.onLed && finger->travels && !finger->mayBeTap) handlers_.onLed();
    }
    const bool isHeld = std::ranges::any_of(event.allOn(thing), &Touch::isDown);
    if (isHeld == std::exchange(isHeld_, isHeld)) return;
    if (const auto tell = isHeld ? handlers_.onHeld : handlers_.onLetGo) tell();  // it may drop the drag
}

}  // namespace game
