#pragma once

#include "engine/life/Callback.h"
#include "engine/life/Kept.h"

namespace engine {

/// Tells its listeners, in the order in which they came.
template <class... Args>
class Notice {
public:
    /// The callback may take fewer arguments than are told.
    void listen(Scope& scope, Callback<Args...> callback) {
        listeners_.add(scope, std::make_shared<Listener>(std::move(callback)));
    }

    /// What one listener throws ends that listener's call alone.
    void tell(Args... args) {
        listeners_.visit([&](Listener& listener) { runGuarded(listener.callback, args...); });
    }

    bool heard() const { return !listeners_.empty(); }
    void dropAll() { listeners_.clear(); }

private:
    struct Listener : Keepable {
        explicit Listener(Callback<Args...> told) : callback(std::move(told)) {}
        Callback<Args...> callback;
    };
    Kept<Listener> listeners_;
};

}  // namespace engine
