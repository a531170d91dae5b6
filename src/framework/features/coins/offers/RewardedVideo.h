#pragma once

#include <functional>
#include <string>

#include "framework/Common.h"

namespace game {

/// Shows a video, and reports its start and its completion under the placement's name.
/// False: none is ready, as always away from phones, and nobody is called.
///
/// Some networks tell the reward late, after `onClosedUnpaid`. When the scope has ended by then, `payLate`
/// comes in place of `onReward`: it stores what was earned, and holds nothing that may be gone. The next
/// video takes the place of this one, so the scope is not begun anew: a second tap that finds no video would
/// take the first one's reward away.
bool PlayRewardedVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                       std::function<void()> payLate = nullptr,
                       std::function<void()> onClosedUnpaid = nullptr);

/// The same, but away from phones the reward comes at once.
bool EarnByVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                 std::function<void()> payLate = nullptr, std::function<void()> onClosedUnpaid = nullptr);

}  // namespace game
