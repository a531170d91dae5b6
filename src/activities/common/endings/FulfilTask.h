#pragma once

#include "framework/screens/scenes/GameBase.h"

namespace game {

/// The game is played through: when it is left, the guide hears that its task is done. A report of
/// completion says so too, but one made in `Stopped` comes too late for the guide.
inline void FulfilTask() {
    if (Scene* scene = GameBase::CurrentGame().CurrentScene()) scene->SetSceneCompletionStatus(true);
}

}  // namespace game
