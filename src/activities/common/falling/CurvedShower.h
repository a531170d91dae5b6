#pragma once

#include <list>
#include <vector>

#include "framework/stage/animation/MotionPath.h"

namespace game {

/// The way of a thing's top-left corner from above the stage to below it.
struct CurvedFall {
    double seconds;
    Point start, control, target;
};

/// Every second one, by chance, ends at `aimX`.
CurvedFall RandomCurvedFall(const Rect& thing, const Rect& stage, double aimX);

/// Things come down on a hero at a steady pace, each on a curve of its own. It counts them until all are
/// done: finished by the game, or fallen out of the stage. One shower serves one run.
class CurvedShower {
public:
    struct Handlers {
        std::function<DisplayPtr()> make;  // the next thing, in its size and on the layer
        Callback<DisplayObject&> nearing;  // once, early in its fall: the time for its sound
        Callback<DisplayObject&> moved;
        std::function<void()> allDone;
    };

    /// The first comes after one period.
    CurvedShower(Clock& clock, int count, double periodMs, DisplayPtr hero, Handlers handlers);

    std::vector<DisplayPtr> falling() const;
    void Finish(DisplayObject& thing);  // it is disposed, and counts
    void Halt();                        // all are disposed, none counts, and no more come

private:
    struct Falling {
        DisplayPtr thing;
        std::unique_ptr<MotionPath> path;
        bool isNear = false;
    };

    void Release();
    void Step(Falling& falling, double progress);

    Clock& clock_;
    const DisplayPtr hero_;
    const Handlers handlers_;
    int left_;  // not yet done, released or not
    std::list<Falling> falling_;
    Timer releases_;
    Scope life_{nullptr};
};

}  // namespace game
