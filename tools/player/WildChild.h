#pragma once

#include <array>
#include <random>

#include "engine/data/Geometry.h"

namespace engine {
class Loop;
}

namespace tools {

/// Two fingers that tap, tap twice, drag, scribble and rest, mostly on what listens to touches.
/// The loop's dice are thrown once: the same seed gives the same child.
class WildChild {
public:
    explicit WildChild(engine::Loop& loop);

    void act();  // before each round
    void letGo();

private:
    struct Finger {
        bool down = false;
        int roundsLeft = 0;  // until it is put down or lifted
        bool again = false;  // the next touch is the second half of a double tap
        engine::Point place, goal;
    };
    void putDown(int number);
    void moveOn(int number);
    void lift(int number);
    engine::Point somewhere();
    int below(int limit) { return static_cast<int>(dice_() % static_cast<unsigned>(limit)); }

    engine::Loop& loop_;
    std::mt19937 dice_;
    std::array<Finger, 2> fingers_;
};

}  // namespace tools
