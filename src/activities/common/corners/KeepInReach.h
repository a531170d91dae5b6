#pragma once

#include "framework/Common.h"

namespace game {

/// For things that stay where they are let go: the way back for one that lies mostly beside the stage, or on
/// the back button, which it would block. Else none.
Point WayIntoReach(const Rect& place);

void KeepInReach(DisplayObject& thing);

}  // namespace game
