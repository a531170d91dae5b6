/*
 * Keeps each thing in two places at once: a slot in its keeper's list, which shares ownership, and
 * a ring in its scope's book, by which the scope finds it. letGo takes it out of both, whether the
 * keeper or the scope began. Slots emptied during a visit stay as gaps, so that the places still
 * to come don't shift.
 */
#include "engine/life/Kept.h"

#include <utility>

#include "engine/life/Book.h"

namespace engine {

namespace {
long keptThings = 0;
}

void Link::joinBefore(Link& other) {
    // Leaving comes first: if this link stood right before other, other.before_ would be this link
    // itself.
    leave();
    before_ = other.before_;
    after_ = &other;
    before_->after_ = after_->before_ = this;
}

void Link::leave() {
    before_->after_ = after_;
    after_->before_ = before_;
    before_ = after_ = this;
}

void Keepable::letGo() {
    if (!list_) return;
    List& list = *std::exchange(list_, nullptr);
    // The move leaves a null slot, which visits skip, and self keeps the thing alive through
    // left().
    const std::shared_ptr<Keepable> self = std::move(list.places[place_]);
    leave();
    --list.count;
    --keptThings;
    list.closeGaps();
    left();
    Lingering::keep(self);
}

void Keepable::List::closeGaps() {
    // Ten slots with five things stay as they are; with four they are closed up.
    if (visits > 0 || places.size() <= 2 * count) return;
    std::size_t to = 0;
    for (auto& thing : places) {
        if (!thing) continue;
        thing->place_ = to;
        if (&places[to] != &thing) places[to] = std::move(thing);
        ++to;
    }
    places.resize(to);
}

Keeper::~Keeper() {
    if (!list_) return;
    while (!empty()) clear();                                            // destructors may add something new
    Lingering::keep(std::shared_ptr<Keepable::List>(std::move(list_)));  // a visit may be under way
}

void Keeper::clear() {
    if (!list_) return;
    const Lingering lingering;  // what goes may hold the owner of this very keeper
    Keepable::List& list = *list_;
    ++list.visits;
    for (std::size_t place = 0, end = list.places.size(); place < end; ++place)
        if (Keepable* thing = list.places[place].get()) thing->letGo();
    --list.visits;
    list.closeGaps();
}

long Keeper::keptByAll() { return keptThings; }

void Keeper::take(Scope& scope, std::shared_ptr<Keepable> thing) {
    if (!list_) list_ = std::make_unique<Keepable::List>();
    // One from another keeper leaves there first; one of this keeper only changes its scope and
    // keeps its slot.
    if (thing->list_ != list_.get()) thing->letGo();
    thing->joinBefore(scope.book().things);
    if (thing->kept()) return;
    thing->list_ = list_.get();
    thing->place_ = list_->places.size();
    list_->places.push_back(std::move(thing));
    ++list_->count;
    ++keptThings;
}

Keeper::Visit::Visit(Keeper& keeper) : list_(keeper.list_.get()), size_(list_->places.size()) {
    ++list_->visits;
}

Keeper::Visit::~Visit() {
    --list_->visits;
    list_->closeGaps();
}

}  // namespace engine
