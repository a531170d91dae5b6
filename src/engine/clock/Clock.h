#pragma once

#include <functional>
#include <initializer_list>
#include <memory>

#include "engine/clock/Tween.h"
#include "engine/life/Scope.h"

namespace engine {

class Clock;
class DisplayObject;

/// Moves while a clock carries it: one clock, which does not keep it alive.
class Animated {
public:
    Animated() = default;
    Animated(const Animated&) = delete;
    Animated& operator=(const Animated&) = delete;
    virtual ~Animated();  // leaves its clock

    bool onClock() const { return place_ != nullptr; }
    void leaveClock();

protected:
    virtual void advance(double seconds) = 0;

private:
    friend class Clock;
    struct Place;
    std::shared_ptr<Place> place_;  // on its clock
};

/// Carries tweens, calls, clips, particles and other clocks, in the order in which they came.
/// What comes during a step moves in the next one; what leaves is not touched any more.
class Clock : public Animated {
public:
    Clock();
    ~Clock() override;

    Tween tween(Scope& scope, DisplayObject& object, double seconds,
                Transition transition = Transition::linear);
    Tween tween(Scope& scope, double seconds,
                Transition transition = Transition::linear);                   // of plain numbers
    Tween call(Scope& scope, double seconds, std::function<void()> callback);  // 0: in the next step

    bool hasTweens(const DisplayObject& object, std::initializer_list<Property> ofOne = {}) const;  // {}: any
    void removeTweens(const DisplayObject& object);

    void add(Scope& scope, Animated& member);  // twice is once, for the later scope
    bool has(const Animated& member) const;
    void purge();  // takes everything off, without a call

    void advance(double seconds) override;  // nothing from inside its own step
    double time() const;                    // its own, in seconds

    struct Members;  // known to its tweens

private:
    std::shared_ptr<Members> members_;  // outlives the clock in a step that destroys it
};

}  // namespace engine
