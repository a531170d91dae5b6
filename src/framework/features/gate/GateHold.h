#pragma once

#include <functional>

#include "framework/stage/touch/LongTouchTracker.h"

namespace game {

class ParentsControl;

/// A control behind the grown-ups' gate: it acts when it has been held through the countdown.
/// A member of whoever owns the action.
class GateHold {
public:
    explicit GateHold(std::function<void()> action);

    /// Without a gate it acts as soon as it is touched.
    void StartTracking(const DisplayPtr& control, ParentsControl* gate);
    void StopTracking();  // a countdown under way ends too: the finger may still be down

private:
    void Begin(const DisplayObject& control);
    void End();

    const std::function<void()> action_;
    LongTouchTracker tracker_;
    ParentsControl* gate_ = nullptr;
    bool isCounting_ = false;
    Scope holding_{nullptr};
};

}  // namespace game
