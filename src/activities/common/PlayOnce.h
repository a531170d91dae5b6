#pragma once

#include "framework/Common.h"

namespace game {

/// A burst, a puff, a crack: the clip lets touches through, plays to its end and is disposed. Then `onGone`
/// is called.
void PlayOnce(Clock& clock, Scope& scope, Clip& clip, std::function<void()> onGone = nullptr);

}  // namespace game
