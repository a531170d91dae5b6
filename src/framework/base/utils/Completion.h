#pragma once

#include <memory>

#include "framework/Common.h"

namespace game {

/// The callback of whoever waits for an end. Told once; gone with its scope, or when another takes its place.
template <class... Args>
class Completion {
public:
    void Keep(Scope& scope, Callback<Args...> callback) {
        waiting_ = std::make_shared<Notice<Args...>>();
        waiting_->listen(scope, [callback = std::move(callback)](Args... args) {
            if (callback) callback(args...);
        });
    }

    void Tell(Args... args) {
        if (const auto waiting = std::exchange(waiting_, nullptr)) waiting->tell(args...);
    }

    /// In the next round: for an end that comes while somebody clears up.
    void TellLater(Args... args) {
        if (!Awaited()) return;
        Loop::current().time().call(
            later_, 0, [waiting = std::exchange(waiting_, nullptr), args...] { waiting->tell(args...); });
    }

    void Drop() { waiting_ = nullptr; }

    /// Somebody waits, and its scope has not ended.
    bool Awaited() const { return waiting_ && waiting_->heard(); }

private:
    std::shared_ptr<Notice<Args...>> waiting_;
    Scope later_{nullptr};
};

}  // namespace game
