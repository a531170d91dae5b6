#pragma once

#include "framework/Common.h"

namespace game::jumper {

/// Hears a finger that began on the object leave the glass, wherever it is by then. Not a cancelled one.
inline void OnRelease(Scope& scope, DisplayObject& object, std::function<void()> onRelease) {
    object.touched.listen(scope, [onRelease](TouchEvent& event) {
        const Touch* touch = event.on(event.listener, Touch::ended);
        if (touch && !touch->cancelled) onRelease();
    });
}

}  // namespace game::jumper
