#pragma once

#include "framework/features/info/ActivityTypes.h"

namespace game {

/// All the mini-games of this floor, for an app's `AppInput`.
ActivityTypes MiniGames();

}  // namespace game
