#pragma once

#include <functional>
#include <memory>
#include <type_traits>

#include "engine/life/Notice.h"

namespace game {

/// What somebody wants to have called; it may take fewer arguments than it is offered. None is fine.
template <class... Args>
class Callback : public std::function<void(Args...)> {
    using Function = std::function<void(Args...)>;

public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F>
    requires(!std::is_base_of_v<Callback, std::remove_cvref_t<F>>) Callback(F call) {
        if constexpr (std::is_invocable_v<F&, Args...>) {
            Function::operator=(std::move(call));
        } else if constexpr (std::is_constructible_v<std::function<void()>, F>) {
            if (std::function<void()> plain = std::move(call)) {
                Function::operator=([plain](Args...) { plain(); });
            }
        } else {
            static_assert(sizeof...(Args) > 1, "takes arguments that it is not offered");
            Function::operator=([call](auto first, auto...) mutable { call(first); });
        }
    }
};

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
