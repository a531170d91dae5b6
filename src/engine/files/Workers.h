#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/life/Callback.h"
#include "engine/life/Kept.h"

namespace engine {

/// A read, or other slow work, under way. Closed, or let go by its scope, it tells nothing.
class Read {
public:
    Read() = default;
    void close() const;
    bool busy() const;

    struct Job;
    explicit Read(const std::shared_ptr<Job>& job) : job_(job) {}

private:
    std::weak_ptr<Job> job_;
};

/// Does slow work on threads of its own. Its ends are told on the one thread, never inside the call
/// that starts it, in the order in which it was asked for.
class Workers {
public:
    explicit Workers(int threads);
    ~Workers();

    /// `work` runs and goes on another thread: it holds nothing that belongs to this one.
    /// What it throws is the error that `done` is told; else that is empty. On a browser's page, which has no
    /// threads, it may answer false: it can't be done yet, and is begun anew.
    Read start(Scope& scope, std::function<bool()> work, Callback<std::string> done);

    void deliver();    // what has ended, up to the first that has not
    void finishAll();  // waits for all that was asked for before now
    int busy() const { return jobs_.count(); }

private:
    friend struct Read::Job;
    struct Queue;
    std::shared_ptr<Queue> queue_;
    Kept<Read::Job> jobs_;
};

}  // namespace engine
