/*
 * Carries one tween through its delay, passes and pauses. A clock's step enters at move(), which
 * spends the seconds on waiting and on passes; write() turns the time into values and tell() calls
 * those who asked for that moment. Callbacks may pause or remove the tween, so kept() or going()
 * is asked again after they run. The last pass ends in complete(), which leaves the clock before
 * the final callbacks.
 */
#include "engine/clock/Change.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/display/DisplayObject.h"

namespace engine {

Tween::Change::Change(double seconds, Transition curve)
    : transition(curve), duration(seconds > timeTolerance ? seconds : 0) {}

void Tween::Change::move(double seconds) {
    if (paused) return;
    // An endless tween leaves with its object. One with a last pass runs on without writing
    // properties, so its callbacks still come.
    if (passes == 0 && objectGone()) return letGo();

    double rest = seconds;
    // One long step may span several passes. With passes of 1 s, pauses of 0.5 s and a step of 2.7
    // s, the first pass leaves 1.7, the pause 1.2 and the second pass 0.2, which shortens the next
    // pause to 0.3.
    do {
        if (rest + timeTolerance < wait) {
            wait -= rest;
            return;
        }
        rest -= std::exchange(wait, 0);
        if (!std::exchange(begun, true)) tell(Moment::started);
        if (!going()) return;

        time += rest;
        if (time + timeTolerance < duration) {
            write(time / duration);
            tell(Moment::wrote);
            return;
        }
        rest = time - duration;
        if (!endPass()) return;
    } while (rest > timeTolerance && duration > 0);
    // With a duration, rest is now within the tolerance of 0, and its sign is kept so that
    // rounding does not add up over the passes. Without one the loop makes a single pass per step,
    // as it would otherwise not end, and the step's remainder goes towards the pause.
    wait = duration > 0 ? wait - rest : std::max(0.0, wait - rest);
}

/// False when no further pass may follow now.
bool Tween::Change::endPass() {
    write(1);
    tell(Moment::wrote);
    if (!going()) return false;
    if (passes > 0 && pass + 1 >= passes) {
        complete();
        return false;
    }
    ++pass;
    time = 0;
    wait = pause;
    tell(Moment::repeated);
    return going();
}

void Tween::Change::finish() {
    // The flag stops a callback that calls finish() again from running the ending twice.
    if (!kept() || std::exchange(finishing, true)) return;
    const Lingering lingering;
    if (!std::exchange(begun, true)) tell(Moment::started);
    if (!kept()) return;
    // The last pass decides where a reversing tween stops: with two passes it is pass 1, which
    // runs backwards, so the start values are written.
    if (passes > 0) pass = passes - 1;
    write(1);
    tell(Moment::wrote);
    if (kept()) complete();
}

void Tween::Change::write(double part) {
    progress = part;
    const double moved = ease(transition, reverse && pass % 2 == 1 ? 1 - part : part);
    const auto between = [moved](double start, double end) {
        // Both ends are given exactly, free of rounding. Curves that overshoot give values beyond
        // them.
        return moved == 0 ? start : moved == 1 ? end : start + (end - start) * moved;
    };
    for (std::size_t i = 0; i < tracks_.size() && !objectGone(); ++i) {
        Track& track = tracks_[i];
        // Read at the first write, not when the tween is made: after a delay it sets out from
        // where the object is by then.
        if (!std::exchange(track.started, true)) track.start = object->get(track.property);
        object->set(track.property, between(track.start, track.end));
    }
    if (!callbacks_) return;
    // The copy keeps the lists alive if a callback removes the tween. The count is taken
    // beforehand, so what a callback adds waits for the next write.
    const auto held = callbacks_;
    auto number = held->numbers.begin();
    for (auto left = held->numbers.size(); left > 0 && kept(); --left, ++number)
        runGuarded(number->set, between(number->start, number->end));
}

void Tween::Change::tell(Moment moment) {
    if (!callbacks_) return;
    const auto held = callbacks_;
    auto call = held->calls.begin();
    for (auto left = held->calls.size(); left > 0 && kept(); --left, ++call)
        if (call->moment == moment) runGuarded(call->callback);
}

void Tween::Change::complete() {
    finished = true;
    // Taken before letGo(), because left() empties callbacks_.
    const auto held = callbacks_;
    letGo();
    if (!held) return;
    for (const Call& call : held->calls)
        if (call.moment == Moment::completed) runGuarded(call.callback);
}

void Tween::Change::left() {
    if (object) clock->tweensOf.erase({object, this});
    Lingering::keep(std::exchange(callbacks_, nullptr));
}

bool Tween::Change::changesOne(std::initializer_list<Property> of) const {
    // Compares exact properties: a tween of scale does not count as one of scaleX, nor does a
    // tint, which runs as a number.
    return std::ranges::any_of(of, [this](Property property) {
        return std::ranges::count(tracks_, property, &Track::property) > 0;
    });
}

void Tween::Change::add(Property property, double end) {
    // A property has one track: asking for x 100 and then x 200 leaves a single way to 200, from
    // the same start.
    const auto same = std::ranges::find(tracks_, property, &Track::property);
    if (same != tracks_.end())
        same->end = end;
    else
        tracks_.push_back({property, 0, end, false});
}

void Tween::Change::add(double start, double end, std::function<void(double)> set) {
    if (set) callbacks().numbers.push_back({start, end, std::move(set)});
}

void Tween::Change::add(Moment moment, std::function<void()> callback) {
    if (callback) callbacks().calls.push_back({moment, std::move(callback)});
}

Tween::Change::Callbacks& Tween::Change::callbacks() {
    if (!callbacks_) callbacks_ = std::make_shared<Callbacks>();
    return *callbacks_;
}

}  // namespace engine
