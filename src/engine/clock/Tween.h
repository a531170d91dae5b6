#pragma once

#include <functional>
#include <memory>

#include "engine/clock/Transition.h"
#include "engine/display/Property.h"

namespace engine {

/// A change over time, made by a clock. Copies mean the same change; an empty one means none,
/// and whatever is asked of it does nothing.
class Tween {
public:
    Tween() = default;

    Tween to(Property property, double end) const;
    Tween x(double end) const { return to(Property::x, end); }
    Tween y(double end) const { return to(Property::y, end); }
    Tween scale(double end) const { return to(Property::scale, end); }
    Tween scaleX(double end) const { return to(Property::scaleX, end); }
    Tween scaleY(double end) const { return to(Property::scaleY, end); }
    Tween grow(double times) const;  // from the size that it has now, which keeps its shape
    Tween width(double end) const { return to(Property::width, end); }
    Tween height(double end) const { return to(Property::height, end); }
    Tween rotation(double end) const { return to(Property::rotation, end); }
    Tween alpha(double end) const { return to(Property::alpha, end); }
    Tween tint(unsigned end) const;  // of a picture, per channel
    Tween number(double start, double end, std::function<void(double)> set) const;

    Tween delay(double seconds) const;                 // once, before the first pass
    Tween repeat(int passes, double pause = 0) const;  // 0: for ever
    Tween reverse() const;                             // every second pass runs backwards

    Tween started(std::function<void()> callback) const;
    Tween each(std::function<void()> callback) const;      // whenever it has written its values
    Tween repeated(std::function<void()> callback) const;  // after every pass but the last
    Tween then(std::function<void()> callback) const;

    explicit operator bool() const;  // on a clock, waiting or under way
    double progress() const;         // of the present pass
    bool finished() const;
    void finish() const;  // now, with its last calls
    void remove() const;  // now, without
    void pause() const;
    void resume() const;

    struct Change;  // the clock's own record

private:
    friend class Clock;
    explicit Tween(std::shared_ptr<Change> change) : change_(std::move(change)) {}
    std::shared_ptr<Change> change_;
};

}  // namespace engine
