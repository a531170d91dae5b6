#pragma once

#include <vector>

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

    void tell();
    bool overButton() const;  // the pointer takes the shape of a hand

private:
    struct Finger {
        int number = 0;
        Point place;  // the latest
        bool lifted = false;
        Touch touch;  // as told; none yet while its id is 0
    };
    struct Mouse {
        bool there = false;
        Point place;
        Touch touch;
    };
    using Targets = std::vector<DisplayPtr>;

    Finger* down(int number);
    bool step(Finger& finger);  // to this round's state; false: nothing new
    void stepMouse(Targets& concerned);
    void tellAll(const std::vector<Touch>& touches, const Targets& concerned);

    Stage& stage_;
    std::vector<Finger> fingers_;  // in the order in which they began
    Mouse mouse_;
    int lastId_ = 0;
    int cancels_ = 0;
};

}  // namespace engine
