/*
 * Adds up the clock's steps until a period is full, then counts a tick and tells the listeners;
 * start puts the timer on its clock for a scope, and stop takes it off.
 */
#include "engine/host/Timer.h"

#include <cmath>

#include "engine/clock/Change.h"
#include "engine/host/Loop.h"

namespace engine {

Timer::Timer(double milliseconds, int ticks) : period_(milliseconds), ticks_(ticks) {}

Timer::Timer(Clock& time, double milliseconds, int ticks) : Timer(milliseconds, ticks) { time_ = &time; }

void Timer::start(Scope& scope) {
    if (running()) return;
    if (ticks_ > 0 && count_ >= ticks_) count_ = 0;  // it had run to its end
    passed_ = 0;
    (time_ ? *time_ : Loop::current().time()).add(scope, *this);
}

void Timer::stop() { leaveClock(); }

void Timer::reset() {
    stop();
    count_ = 0;
}

void Timer::advance(double seconds) {
    constexpr double tolerance = timeTolerance * 1000;
    passed_ += seconds * 1000;
    if (passed_ + tolerance < period_) return;
    // With a period of 100 ms, 250 passed give one tick and leave 50, so the next is due at 300.
    passed_ = period_ > tolerance ? passed_ - period_ * std::floor((passed_ + tolerance) / period_) : 0;
    ++count_;
    if (ticks_ > 0 && count_ >= ticks_) stop();
    ticked.tell();  // the last statement: a listener may destroy the timer
}

}  // namespace engine
