#pragma once

#include <functional>

#include "framework/Common.h"

/// What a child's finger does to a game's pictures.
namespace game {

/// Hears the taps on something that comes and goes, until the scope ends or the object is disposed; a finger
/// that is still down on it then makes no tap. The handler is told the object, and may dispose it.
void OnTap(Scope& scope, const DisplayPtr& object, Callback<const DisplayPtr&> onTap);

/// Hears a finger that began on the object leave the glass, wherever it is by then. Not a cancelled one.
inline void OnRelease(Scope& scope, DisplayObject& object, std::function<void()> onRelease) {
    object.touched.listen(scope, [own = &object, onRelease](TouchEvent& event) {
        for (const Touch& touch : event.allOn(*own))
            if (touch.phase == Touch::ended && !touch.cancelled) return onRelease();
    });
}

/// Hears every finger that taps on a playing field, where many things can be hit, whatever else lies there:
/// the heel of the hand often lands first. Only a hand that has rested there meanwhile makes no tap as it
/// goes.
void OnFieldTap(Scope& scope, DisplayObject& field, Callback<Point> onTap);

/// The sound of every tap on a button.
void Click();

}  // namespace game
