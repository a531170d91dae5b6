#pragma once

#include <functional>
#include <span>

#include "framework/base/utils/Completion.h"

namespace game {

/// Changes one object into another, which then stands at its place in its parent.
/// One change at a time: a call meanwhile is dropped. Nobody is told when the parent was cleared meanwhile.
/// It goes on behind a game's exit question.
class TransitionPlayer {
public:
    /// By a cube, a flip, a slide or a cross-fade, as the dice fall. The old screen must have a parent.
    void Animate(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                 std::function<void()> onComplete = nullptr);
    void AnimateFlip(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                     std::function<void()> onComplete = nullptr);
    void AnimateFade(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                     std::function<void()> onComplete = nullptr);

    struct Change;

private:
    void Start(std::span<const Change> choice, Scope& scope, DisplayPtr oldScreen, DisplayPtr newScreen,
               std::function<void()> onComplete);
    void Finish(const DisplayPtr& oldScreen, const DisplayPtr& newScreen);

    const ContainerPtr holder_ = std::make_shared<Container>();
    Completion<> completed_;
    Scope changing_{nullptr};
};

}  // namespace game
