#pragma once

#include "framework/state/GameInfo.h"

namespace game {

/// The sound of every tap on a button.
inline void Click() { GameInfo::gloablGameInfo().soundMngr().PlayClickSound(); }

}  // namespace game
