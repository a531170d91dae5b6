#pragma once

#include "framework/Common.h"

namespace game {

/// Hears the taps on something that comes and goes, until the scope ends or the object is disposed; a finger
/// that is still down on it then makes no tap. The handler is told the object, and may dispose it.
void OnTap(Scope& scope, const DisplayPtr& object, Callback<const DisplayPtr&> onTap);

}  // namespace game
