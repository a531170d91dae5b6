/*
 * Plays random touches through a Hand, with its throws taken from one generator that the loop
 * seeds once. When a finger is idle and its pause is over, act gives it a whole gesture at once,
 * from press to lift, and leaves it alone while the Hand is busy with it. The order of the throws
 * decides all that follows, so adding or removing one changes what a given seed plays.
 */
#include "tools/player/WildChild.h"

#include "engine/host/Loop.h"
#include "tools/player/Hand.h"

namespace tools {

using namespace engine;

namespace {

// An object that is hidden or untouchable ends the walk for everything below it as well.
void collectListeners(DisplayObject& object, std::vector<DisplayObject*>& found) {
    if (!object.visible() || !object.touchable) return;
    if (object.touched.heard()) found.push_back(&object);
    if (const auto* container = dynamic_cast<const Container*>(&object))
        for (const DisplayPtr& child : container->children()) collectListeners(*child, found);
}

}  // namespace

// The random number is stretched over the range of a 32-bit seed, 0.5 giving 2147483648; it must
// be below 1 to fit.
WildChild::WildChild(Loop& loop, Hand& hand)
    : loop_(loop), hand_(hand), dice_(static_cast<unsigned>(loop.random() * 0x1p32)) {
    thumb_.pause = below(300);
}

void WildChild::act() {
    if (loop_.away()) loop_.comeBack();  // from the store, say; an ad stays until it is closed
    if (below(200) == 0) slap();
    for (Finger& finger : fingers_)
        if (comesDown(finger)) play(finger);
    if (comesDown(thumb_)) holdTheRim();
}

void WildChild::letGo() {
    for (const Finger& finger : fingers_) hand_.drop(finger.number);
    hand_.drop(thumb_.number);
}

double WildChild::stall() { return below(60) == 0 ? 20 + below(200) : 0; }

// A busy finger doesn't use up its pause, since the decrement is then skipped. A pause of 2 lets
// two idle rounds pass and brings the finger down in the third.
bool WildChild::comesDown(Finger& finger) { return !hand_.isBusy(finger.number) && finger.pause-- <= 0; }

void WildChild::play(Finger& finger) {
    // The comparison serves as an index: 1 for the first finger, 0 for the second.
    const Finger& other = fingers_[&finger == &fingers_[0]];
    if (!finger.again) finger.place = below(6) == 0 ? other.place : somewhere();  // what that has, it wants
    hand_.press(finger.number, finger.place);
    const int kind = below(10);
    // Six throws in ten are short taps, three are drags, and one is a long rest in place.
    if (kind < 6) {
        hand_.go(finger.number, finger.place, 16 * below(7));
    } else if (kind < 9) {
        // At least one stroke, and after each a one in three chance of another.
        do hand_.go(finger.number, somewhere(), 60 + below(600));
        while (below(3) == 0);
    } else {
        hand_.go(finger.number, finger.place, 500 + below(1500));
    }
    hand_.lift(finger.number);
    // One time in four the next touch reuses this place, after at most 11 rounds instead of 29.
    finger.again = below(4) == 0;
    finger.pause = below(finger.again ? 12 : 30);
}

/// All fingers at once, and again and again: quicker than the pictures.
void WildChild::slap() {
    // Drops what the fingers were doing, so the slap doesn't wait behind it.
    letGo();
    const double tap = 8 * below(12);
    const int taps = 1 + below(4);
    for (Finger* finger : {&fingers_[0], &fingers_[1], &thumb_}) {
        finger->place = somewhere();
        for (int i = 0; i < taps; ++i) {
            hand_.press(finger->number, finger->place);
            hand_.go(finger->number, finger->place, tap);
            hand_.lift(finger->number);
        }
    }
}

void WildChild::holdTheRim() {
    const Stage& stage = loop_.stage();
    const double in = 5 + below(60), along = below(1000) / 1000.0;
    // The left, right and bottom rims, from 5 to 64 inwards.
    const Point places[] = {{in, along * stage.stageHeight()},
                            {stage.stageWidth() - in, along * stage.stageHeight()},
                            {along * stage.stageWidth(), stage.stageHeight() - in}};
    const Point place = places[below(3)];
    hand_.press(thumb_.number, place);
    hand_.go(thumb_.number, place, 500 + below(4000));
    hand_.lift(thumb_.number);
    thumb_.pause = below(600);
}

Point WildChild::somewhere() {
    Stage& stage = loop_.stage();
    Rect area{0, 0, stage.stageWidth(), stage.stageHeight()};
    std::vector<DisplayObject*> listeners;
    collectListeners(stage.over(), listeners);
    collectListeners(stage, listeners);
    // Three times in four a listener is picked, cut to the part of it on the stage. One that lies
    // wholly outside leaves an empty area, and the whole stage is used instead.
    if (!listeners.empty() && below(4) > 0) {
        const Rect place = listeners[below(static_cast<int>(listeners.size()))]->boundsIn(stage).common(area);
        if (!place.empty()) area = place;
    }
    // Multiplying before dividing keeps the fraction. The throw ends at 999, so a width of 200
    // gives at most 199.8, short of the far edge.
    const double x = area.x + area.width * below(1000) / 1000;
    return {x, area.y + area.height * below(1000) / 1000};
}

}  // namespace tools
