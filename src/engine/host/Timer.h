#pragma once

#include "engine/clock/Clock.h"
#include "engine/life/Notice.h"

namespace engine {

/// Ticks by the loop's own time: a clock apart from the main one, which no game stops or purges.
/// At most once a round; what was missed is lost, and the later ticks keep to their times.
class Timer : private Animated {
public:
    explicit Timer(double milliseconds, int ticks = 0);  // on the running loop's time; 0: without end
    Timer(Clock& time, double milliseconds, int ticks = 0);

    Notice<> ticked;

    void start(Scope& scope);  // the first tick after a whole period; nothing while it runs
    void stop();
    void reset();  // stops, and counts from 0 again
    bool running() const { return onClock(); }
    int count() const { return count_; }  // ticks so far

private:
    void advance(double seconds) override;

    Clock* time_ = nullptr;
    double period_;
    int ticks_;
    int count_ = 0;
    double passed_ = 0;  // since the last tick was due; ms
};

}  // namespace engine
