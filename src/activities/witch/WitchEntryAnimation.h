#pragma once

#include <optional>

#include "framework/stage/animation/MotionPath.h"

namespace game::witch {

/// The witch swoops across the front of her palace, turns, and flies back behind its wall.
class WitchEntryAnimation {
public:
    explicit WitchEntryAnimation(Clock& clock) : clock_(clock) {}

    /// In the units of the palace's front layer. Her picture faces left.
    void StartAnimation(double startY, DisplayPtr witch, Container& front, std::function<void()> onComplete);
    void StopAnimation();  // where she is; nobody hears of it

private:
    void FlyOut();
    void FlyBehind();

    Clock& clock_;
    DisplayPtr witch_;
    std::function<void()> onComplete_;
    std::optional<MotionPath> flyingIn_, flyingOut_;
    Scope flyingBehind_{nullptr};
};

}  // namespace game::witch
