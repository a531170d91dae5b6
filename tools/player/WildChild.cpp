#include "tools/player/WildChild.h"

#include "engine/host/Loop.h"

namespace tools {

using namespace engine;

namespace {

void collectListeners(DisplayObject& object, std::vector<DisplayObject*>& found) {
    if (!object.visible() || !object.touchable) return;
    if (object.touched.heard()) found.push_back(&object);
    if (const auto* container = dynamic_cast<const Container*>(&object))
        for (const DisplayPtr& child : container->children()) collectListeners(*child, found);
}

}  // namespace

WildChild::WildChild(Loop& loop) : loop_(loop), dice_(static_cast<unsigned>(loop.random() * 0x1p32)) {}

void WildChild::act() {
    if (loop_.away()) loop_.comeBack();  // from the store, say; an ad stays until it is closed
    for (int number = 0; number < std::ssize(fingers_); ++number) {
        Finger& finger = fingers_[number];
        if (finger.roundsLeft-- <= 0)
            finger.down ? lift(number) : putDown(number);
        else if (finger.down)
            moveOn(number);
    }
}

void WildChild::letGo() {
    for (int number = 0; number < std::ssize(fingers_); ++number) lift(number);
}

void WildChild::putDown(int number) {
    Finger& finger = fingers_[number];
    if (!finger.again) finger.place = somewhere();
    finger.goal = finger.place;
    const int kind = below(10);
    if (kind < 6) {
        finger.roundsLeft = below(6);
    } else if (kind < 9) {
        finger.roundsLeft = 4 + below(40);
        finger.goal = somewhere();
    } else {
        finger.roundsLeft = 30 + below(90);  // it rests
    }
    finger.down = true;
    loop_.press(finger.place.x, finger.place.y, number);
}

void WildChild::moveOn(int number) {
    Finger& finger = fingers_[number];
    if (finger.goal == finger.place) return;
    if (below(20) == 0) finger.goal = somewhere();
    finger.place.x += (finger.goal.x - finger.place.x) / (finger.roundsLeft + 1);
    finger.place.y += (finger.goal.y - finger.place.y) / (finger.roundsLeft + 1);
    loop_.move(finger.place.x, finger.place.y, number);
}

void WildChild::lift(int number) {
    Finger& finger = fingers_[number];
    finger.down = false;
    finger.again = below(4) == 0;
    finger.roundsLeft = below(finger.again ? 12 : 30);
    loop_.lift(number);
}

Point WildChild::somewhere() {
    Stage& stage = loop_.stage();
    Rect area{0, 0, stage.stageWidth(), stage.stageHeight()};
    std::vector<DisplayObject*> listeners;
    collectListeners(stage.over(), listeners);
    collectListeners(stage, listeners);
    if (!listeners.empty() && below(4) > 0) {
        const Rect place = listeners[below(static_cast<int>(listeners.size()))]->boundsIn(stage).common(area);
        if (!place.empty()) area = place;
    }
    const double x = area.x + area.width * below(1000) / 1000;
    return {x, area.y + area.height * below(1000) / 1000};
}

}  // namespace tools
