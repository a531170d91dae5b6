#pragma once

#include <functional>
#include <string>

#include "framework/Common.h"

namespace game {

/// The guide character. The app has none yet: it hears what happens and shows nothing.
class Character : public Container {
public:
    static Character& instance();  // made at first use

    void Load(Scope& /*scope*/, const std::function<void()>& onComplete = nullptr) {
        if (onComplete) onComplete();
    }
    void SetY(double /*value*/) {}
    void AddEventsListners() {}
    void RemoveEventsListners() {}
    void SetViewMode(bool /*fsmEnable*/, bool /*bubbleVisible*/) {}
    void TaskDone(const std::string& /*taskId*/) {}
    void Suspend() {}
    void Resume() {}
};

}  // namespace game
