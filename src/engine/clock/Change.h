#pragma once

#include <list>
#include <set>
#include <utility>
#include <vector>

#include "engine/clock/Clock.h"
#include "engine/life/Kept.h"

namespace engine {

inline constexpr double timeTolerance = 1e-6;  // ten steps of 0.1 s make a second

/// Something on a clock.
struct ClockMember : Keepable {
    virtual void move(double seconds) = 0;
};

/// One tween, as its clock knows it.
struct Tween::Change : ClockMember {
    enum class Moment { started, wrote, repeated, completed };

    Change(double seconds, Transition curve);
    void move(double seconds) override;
    void finish();
    void tell(Moment moment);

    bool changesOne(std::initializer_list<Property> of) const;
    void add(Property property, double end);
    void add(double start, double end, std::function<void(double)> set);
    void add(Moment moment, std::function<void()> callback);

    // Of an object, or of plain numbers alone.
    DisplayObject* object = nullptr;
    std::weak_ptr<DisplayObject> objectLife;
    Clock::Members* clock = nullptr;
    bool objectGone() const { return object && objectLife.expired(); }

    Transition transition;
    double duration;
    int passes = 1;    // 0: for ever
    double pause = 0;  // between them
    bool reverse = false;

    double wait = 0;  // until the present pass begins; a hair off 0 it carries what the last one left over
    double time = 0;  // in the present pass
    int pass = 0;
    double progress = 0;
    bool begun = false, paused = false, finishing = false, finished = false;

private:
    struct Track {
        Property property;
        double start, end;
        bool started;  // the start value has been read
    };
    struct Number {
        double start, end;
        std::function<void(double)> set;
    };
    struct Call {
        Moment moment;
        std::function<void()> callback;
    };
    /// All that holds captured things; in lists, so that one that runs may add others.
    struct Callbacks {
        std::list<Number> numbers;
        std::list<Call> calls;
    };

    bool going() const { return kept() && !paused; }
    bool endPass();
    void write(double part);
    void complete();
    void left() override;
    Callbacks& callbacks();

    std::vector<Track> tracks_;
    std::shared_ptr<Callbacks> callbacks_;
};

struct Clock::Members {
    std::set<std::pair<const DisplayObject*, Tween::Change*>> tweensOf;
    Kept<ClockMember> all;
    double time = 0;
    bool moving = false;
};

}  // namespace engine
