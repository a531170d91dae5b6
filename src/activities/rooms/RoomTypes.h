#pragma once

#include "framework/activity/ActivityTypes.h"

namespace game::rooms {

/// The built-in rooms, the room with coins, and the selection of those.
ActivityTypes RoomTypes();

}  // namespace game::rooms
