/*
 * Keeps what moves with a clock and passes each step on to it. Tweens are members themselves,
 * while an Animated is represented by a Place, which refers to it without owning it; a clock is an
 * Animated too, so clocks can carry clocks. Tweens of objects are also listed in tweensOf, by
 * which they are found and removed. The members are shared, so a step can end properly after a
 * callback has destroyed its clock.
 */
#include "engine/clock/Clock.h"

#include <cmath>

#include "engine/clock/Change.h"
#include "engine/display/DisplayObject.h"

namespace engine {

struct Animated::Place : ClockMember {
    Place(Animated& animated, const Clock& carrier) : member(animated), clock(carrier) {}
    void move(double seconds) override { member.advance(seconds); }
    // Clears the link from the other side, so onClock() turns false however the place came to
    // leave.
    void left() override { member.place_ = nullptr; }

    Animated& member;
    const Clock& clock;
};

Animated::~Animated() { leaveClock(); }

void Animated::leaveClock() {
    if (place_) place_->letGo();
}

Clock::Clock() : members_(std::make_shared<Members>()) {}

Clock::~Clock() { purge(); }

Tween Clock::tween(Scope& scope, DisplayObject& object, double seconds, Transition transition) {
    // The tween watches its object through a weak pointer, which exists only once a shared pointer
    // owns the object.
    const std::weak_ptr<DisplayObject> life = object.weak_from_this();
    if (life.expired())
        throw Error(
            "a tween needs an object that is shared already: begin it in Init(), not in a constructor");
    const auto change = std::make_shared<Tween::Change>(seconds, transition);
    change->object = &object;
    change->objectLife = life;
    change->clock = members_.get();
    members_->all.add(scope, change);
    members_->tweensOf.insert({&object, change.get()});
    return Tween(change);
}

Tween Clock::tween(Scope& scope, double seconds, Transition transition) {
    const auto change = std::make_shared<Tween::Change>(seconds, transition);
    // Has no object and so no entry in tweensOf: hasTweens() and removeTweens() do not see it, and
    // its scope or handle must end it.
    members_->all.add(scope, change);
    return Tween(change);
}

Tween Clock::call(Scope& scope, double seconds, std::function<void()> callback) {
    return tween(scope, seconds).then(std::move(callback));
}

bool Clock::hasTweens(const DisplayObject& object, std::initializer_list<Property> ofOne) const {
    // The set is sorted by object first, and a null tween sorts before the others, so the search
    // lands on the object's first entry.
    const auto first = members_->tweensOf.lower_bound({&object, nullptr});
    // One of an object that stood at this address before doesn't count.
    for (auto it = first; it != members_->tweensOf.end() && it->first == &object; ++it)
        if (!it->second->objectGone() && (ofOne.size() == 0 || it->second->changesOne(ofOne))) return true;
    return false;
}

void Clock::removeTweens(const DisplayObject& object) {
    const Lingering lingering;
    const auto members = members_;
    for (auto it = members->tweensOf.lower_bound({&object, nullptr});
         it != members->tweensOf.end() && it->first == &object;) {
        // Stepped on before letGo(), because left() erases this very entry.
        Tween::Change& change = *(it++)->second;
        if (!change.objectGone()) change.letGo();
    }
}

void Clock::add(Scope& scope, Animated& member) {
    // On this clock already, the member keeps its place and just the scope is passed on. From
    // another clock it has to leave first, as it has a single place_.
    if (!has(member)) {
        member.leaveClock();
        member.place_ = std::make_shared<Animated::Place>(member, *this);
    }
    members_->all.add(scope, member.place_);
}

bool Clock::has(const Animated& member) const { return member.place_ && &member.place_->clock == this; }

void Clock::purge() { members_->all.clear(); }

void Clock::advance(double seconds) {
    // A step from inside a step is dropped, as are negative, infinite and NaN times. Zero goes
    // through and completes calls that are due.
    if (members_->moving || !std::isfinite(seconds) || seconds < 0) return;
    const auto members = members_;
    members->moving = true;
    // Moved on before the members are, so their callbacks read the time at the end of the step.
    members->time += seconds;
    members->all.visit([seconds](ClockMember& member) { runGuarded([&] { member.move(seconds); }); });
    members->moving = false;
}

double Clock::time() const { return members_->time; }

}  // namespace engine
