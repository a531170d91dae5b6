#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// Hears a finger that began on the object leave the glass, wherever it is by then. Not a cancelled one.
inline void OnRelease(Scope& scope, DisplayObject& object, std::function<void()> onRelease) {
    object.touched.listen(scope, [own = &object, onRelease](TouchEvent& event) {
        for (const Touch& touch : event.allOn(*own))
            if (touch.phase == Touch::ended && !touch.cancelled) return onRelease();
    });
}

}  // namespace game
