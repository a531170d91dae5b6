#pragma once

#include <concepts>
#include <functional>

namespace game {

/// Wraps what begins a phase of a game. When that can't begin, the game ends: the child would stay on half a
/// screen. No other error of a callback ends a game. Its parts are lent the game's own guard.
class PhaseGuard {
public:
    using Run = std::function<void(const std::function<void()>& phase)>;
    explicit PhaseGuard(Run run) : run_(std::move(run)) {}

    template <class Phase>
    auto operator()(Phase phase) const {
        return [ run = run_, phase = std::move(phase) ](
            auto&&... told) requires std::invocable<const Phase&, decltype((told))...> {
            run([&] { phase(told...); });
        };
    }

private:
    Run run_;
};

}  // namespace game
