#pragma once

#include <functional>
#include <string>

#include "framework/Common.h"

namespace game {

/// Shows a video, and reports its start and its completion under the placement's name.
/// False: none is ready, as always away from phones, and nobody is called.
/// Some networks tell the reward late, after `onClosedUnpaid`.
bool PlayRewardedVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                       std::function<void()> onClosedUnpaid = nullptr);

}  // namespace game
