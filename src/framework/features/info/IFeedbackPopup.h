#pragma once

#include <functional>

#include "engine/life/Scope.h"

namespace game {

/// Praise over a screen, for apps that have some.
class IFeedbackPopup {
public:
    virtual ~IFeedbackPopup() = default;
    virtual void Load(engine::Scope& scope, std::function<void()> onLoadComplete) = 0;
    virtual void Unload() = 0;
    virtual void Suspend() = 0;
    virtual void Resume() = 0;
    virtual void StartAnimation(engine::Scope& scope, int stars, std::function<void()> onComplete,
                                bool flag = true) = 0;
    virtual void StopAnimation() = 0;
};

}  // namespace game
