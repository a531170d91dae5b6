#pragma once

#include "framework/features/info/ActivityTypes.h"

namespace game::rooms {

/// The built-in rooms, the room with coins, and the selection of those.
ActivityTypes RoomTypes();

}  // namespace game::rooms
