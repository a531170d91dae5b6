#pragma once

#include "framework/Common.h"

namespace game::whack_levels {

/// A touch that began on the object has ended, however far the finger has strayed.
inline void OnLift(Scope& scope, DisplayObject& object, std::function<void()> onLift) {
    object.touched.listen(scope, [own = &object, onLift](TouchEvent& event) {
        for (const Touch& touch : event.allOn(*own))
            if (touch.phase == Touch::ended && !touch.cancelled) return onLift();
    });
}

}  // namespace game::whack_levels
