#pragma once

#include <deque>
#include <map>
#include <random>

#include "engine/data/Geometry.h"

namespace engine {
class Loop;
}

namespace tools {

/// A hand on the glass, as a phone tells of it: each 8 ms where all its fingers are. They tremble a little,
/// also when they rest, and go on while other things happen.
class Hand {
public:
    explicit Hand(engine::Loop& loop) : loop_(loop) {}

    // What a finger does next, after all that it was to do before: also a next touch, after its lift.
    void press(int finger, engine::Point place);
    void go(int finger, engine::Point to, double milliseconds);  // evenly; or it stays so long where it is
    void lift(int finger);

    void aim(int finger, engine::Point to);  // its way ends there instead
    void drop(int finger);                   // it lifts now, whatever it was to do
    bool isDown(int finger) const { return fingers_.contains(finger) && !fingers_.at(finger).back().lifts; }
    bool isBusy(int finger) const;  // it has still to do something
    void tell(double now);          // the app, of all until then; ms

private:
    struct Way {
        engine::Point to;
        double milliseconds;  // still
    };
    struct Finger {
        engine::Point place;
        std::deque<Way> ways{};
        bool told = false, lifts = false;
        int rests = 0;  // so many steps
    };
    bool staysDown(int number, Finger& finger);  // tells of it
    static bool advance(Finger& finger);         // whether it has come any further
    double tremor();

    engine::Loop& loop_;
    std::map<int, std::deque<Finger>> fingers_;  // with their touches: the first is under way
    double told_ = 0;                            // until then; ms
    std::mt19937 dice_{};                        // its own: a game throws the same with any hand
};

}  // namespace tools
