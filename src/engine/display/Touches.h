#pragma once

#include <vector>

#include "engine/display/DoubleTapGuard.h"
#include "engine/display/Touch.h"

namespace engine {

class Stage;

/// Fingers and the mouse on their way to the objects. They may come at any time and are told once a round.
class Touches {
public:
    explicit Touches(Stage& stage) : stage_(stage) {}

    void press(int finger, Point place);
    void move(int finger, Point place);
    void lift(int finger);
    void hover(Point place);  // a mouse without a pressed button
    void leave();             // it has left the window, or a button goes down
    void cancel();            // all present ones end as cancelled, at once
    void letGo();             // and these in the next round: something has come over what they hold
    void letGoOf(const DisplayObject& thing, int but = 0);  // those on it, but one that leads it away

    /// The rounds that follow at once, after a late picture, share the fingers' way with this one.
    void tell(int following = 0);
    bool overButton() const;  // the pointer takes the shape of a hand

    DoubleTapGuard guard;

private:
    /// A touch as it was told, without holding its target: that may be the stage, which holds this.
    struct Known {
        Touch touch;  // none yet while its id is 0
        std::weak_ptr<DisplayObject> target;
    };
    struct Finger : Known {
        int number = 0;
        std::vector<Point> way;  // that isn't told yet
        bool lifted = false;
        bool awaited = false;  // another has come down since it was lifted
        Point rest;            // where it was when that was last judged
        int still = 0;         // rounds since then

        void go(int rounds);  // its share of the way, when so many are left for it
        void letGo();
    };
    struct Mouse : Known {
        bool there = false;
        Point place;
    };
    using Targets = std::vector<DisplayPtr>;

    Finger* down(int number);
    void step(Finger& finger, int following);  // to this round's state
    void judge(Finger& finger) const;          // whether it taps, rests or travels
    void noticeIdleHands();
    void stepMouse(Targets& concerned);
    Touch full(const Known& known) const;  // on the stage when its target is no more
    void tellAll(const std::vector<Touch>& touches, const Targets& concerned);

    Stage& stage_;
    std::vector<Finger> fingers_;  // in the order in which they began
    Mouse mouse_;
    int lastId_ = 0;
    int cancels_ = 0, covers_ = 0;
};

}  // namespace engine
