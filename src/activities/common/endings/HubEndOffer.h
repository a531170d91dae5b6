#pragma once

#include <functional>
#include <string>

#include "framework/Common.h"

namespace game {

/// Whether a game ends in one of the hub's offers: there are videos, and the hub has its popup for them.
bool HubHasEndOffer();

/// The multiplier of `coins` where the hub has one, else its plain offer. Their videos are reported as
/// `game` + "_rewarded_activity" and `game` + "_double_coins".
void ShowHubEndOffer(Scope& scope, const std::string& game, unsigned coins, std::function<void()> done);

}  // namespace game
