#pragma once

#include <functional>

#include "engine/display/LeadingFinger.h"
#include "framework/Common.h"

namespace game {

/// Fingers steer a thing along the row that it stands on. A palm may rest on it.
class SidewaysDrag {
public:
    struct Handlers {
        std::function<void()> onHeld = nullptr;   // by a first finger
        std::function<void()> onLetGo = nullptr;  // by the last one
        std::function<void()> onLed = nullptr;    // while a finger travels, and is more than a tap
    };
    /// `overhang` is the share of its width that may leave the stage.
    SidewaysDrag(double overhang, Handlers handlers);

    void StartTracking(DisplayObject& thing);
    void StopTracking() { tracking_.end(); }

private:
    void Hear(TouchEvent& event);

    const double overhang_;
    const Handlers handlers_;
    LeadingFinger finger_;
    bool isHeld_ = false;
    Scope tracking_{nullptr};
};

}  // namespace game
