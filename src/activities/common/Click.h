#pragma once

#include "framework/features/info/GameInfo.h"

namespace game {

/// The sound of every tap on a button.
inline void Click() { GameInfo::gloablGameInfo().soundMngr().PlayClickSound(); }

}  // namespace game
