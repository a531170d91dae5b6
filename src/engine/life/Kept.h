#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "engine/life/Errors.h"
#include "engine/life/Scope.h"

namespace engine {

/// A place in a ring of neighbours; alone at first.
class Link {
public:
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { leave(); }

    bool alone() const { return after_ == this; }
    Link* after() const { return after_; }
    void joinBefore(Link& other);
    void leave();

private:
    Link* before_ = this;
    Link* after_ = this;
};

/// Something that is held for a scope: a listener, a tween, a load, a sound, a timer.
class Keepable : private Link {
public:
    Keepable() = default;
    virtual ~Keepable() = default;

    bool kept() const { return list_ != nullptr; }
    /// Takes it out of its list and its scope. It is not visited any more, and destroyed when
    /// the running callbacks have returned, if nobody else holds it.
    void letGo();

protected:
    virtual void left() {}  // it was kept, and is no more, for whatever reason; may call nobody

private:
    friend class Keeper;
    friend class Scope;
    struct List {
        std::vector<std::shared_ptr<Keepable>> places;  // with gaps where something left
        std::size_t count = 0;
        int visits = 0;
        void closeGaps();
    };
    List* list_ = nullptr;
    std::size_t place_ = 0;
};

/// The part of Kept that is the same for all things.
class Keeper {
public:
    Keeper() = default;
    Keeper(const Keeper&) = delete;
    Keeper& operator=(const Keeper&) = delete;
    ~Keeper();

    void clear();  // lets go everything
    bool empty() const { return count() == 0; }
    int count() const { return list_ ? static_cast<int>(list_->count) : 0; }

    static long keptByAll();  // in the whole process, for people who look for leaks

protected:
    void take(Scope& scope, std::shared_ptr<Keepable> thing);

    class Visit {
    public:
        explicit Visit(Keeper& keeper);
        ~Visit();
        std::size_t size() const { return size_; }
        Keepable* at(std::size_t place) const { return list_->places[place].get(); }

    private:
        Lingering lingering_;  // also keeps the list, should its keeper go
        Keepable::List* list_;
        std::size_t size_;
    };

private:
    std::unique_ptr<Keepable::List> list_;  // from the first thing on: thousands of keepers never get one
};

/// Holds things, each for a scope, in the order in which they came. Anything may happen during a visit:
/// what leaves is not visited any more, what comes waits for the next one, the keeper itself may go.
///
///     struct Job : Keepable { ... };
///     Kept<Job> jobs;
///     jobs.add(scope, std::make_shared<Job>(...));
///     jobs.visit([](Job& job) { if (job.ready()) job.letGo(), runGuarded(job.done); });
template <class Thing>
class Kept : public Keeper {
public:
    /// One that is here already stays in its place, now for this scope; one kept elsewhere leaves there.
    const std::shared_ptr<Thing>& add(Scope& scope, const std::shared_ptr<Thing>& thing) {
        take(scope, thing);
        return thing;
    }

    template <class Visitor>
    void visit(Visitor&& visitor) {
        if (empty()) return;
        const Visit visit(*this);
        for (std::size_t place = 0; place < visit.size(); ++place)
            if (Keepable* thing = visit.at(place)) visitor(static_cast<Thing&>(*thing));
    }
};

}  // namespace engine
