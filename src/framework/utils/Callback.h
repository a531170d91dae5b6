#pragma once

#include <functional>
#include <memory>

#include "engine/life/Callback.h"
#include "engine/life/Notice.h"

namespace game {

using engine::Callback;

/// The callback of whoever waits for an end. Told once; gone with its scope, or when another takes its place.
template <class... Args>
class Completion {
public:
    void Keep(engine::Scope& scope, Callback<Args...> callback) {
        waiting_ = std::make_unique<engine::Notice<Args...>>();
        waiting_->listen(scope, [callback](Args... args) {
            if (callback) callback(args...);
        });
    }

    void Tell(Args... args) {
        if (auto waiting = std::move(waiting_)) waiting->tell(args...);
    }

    void Drop() { waiting_ = nullptr; }

    /// Somebody still waits: its scope has not ended.
    bool Awaited() const { return waiting_ && waiting_->heard(); }

private:
    std::unique_ptr<engine::Notice<Args...>> waiting_;
};

}  // namespace game
