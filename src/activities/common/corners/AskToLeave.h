#pragma once

#include <functional>

#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/hub/ExitDialog.h"

namespace game {

/// The exit question of a game's own back button. The game's clock stands until the child chooses to stay.
inline void AskToLeave(AnimationInterface& activity, Scope& run, std::function<void()> onLeave) {
    using Pause = AnimationInterface::Pause;
    activity.pauseJuggler(Pause::exitDialog);
    ExitDialog::Show(run, std::move(onLeave), [&activity] { activity.resumeJuggler(Pause::exitDialog); });
}

}  // namespace game
