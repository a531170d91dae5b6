#pragma once

#include <array>
#include <random>

#include "engine/data/Geometry.h"

namespace engine {
class Loop;
}

namespace tools {

class Hand;

/// Two fingers that tap, tap twice, drag, scribble and rest, mostly on what listens to touches or where the
/// other one began, and a thumb that holds the rim now and then. Sometimes the whole hand slaps.
/// The loop's dice are thrown once: the same seed gives the same child.
class WildChild {
public:
    WildChild(engine::Loop& loop, Hand& hand);

    void act();  // before each round
    void letGo();
    double stall();  // ms by which its phone is late with a picture: mostly none

private:
    struct Finger {
        int number;
        int pause = 0;       // rounds until it comes down
        bool again = false;  // as the second half of a double tap
        engine::Point place{};
    };
    bool comesDown(Finger& finger);
    void play(Finger& finger);
    void slap();
    void holdTheRim();
    engine::Point somewhere();
    int below(int limit) { return static_cast<int>(dice_() % static_cast<unsigned>(limit)); }

    engine::Loop& loop_;
    Hand& hand_;
    std::mt19937 dice_;
    std::array<Finger, 2> fingers_{{{.number = 10}, {.number = 11}}};  // a script has those before them
    Finger thumb_{.number = 12};
};

}  // namespace tools
