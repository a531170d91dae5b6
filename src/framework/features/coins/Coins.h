#pragma once

#include <functional>

#include "framework/Common.h"

namespace game::Utils {

/// Flies one coin for the look of it. What is to be paid goes by a CoinsCounter or a CoinFlight instead: this
/// callback is gone with its scope.
void AnimateCoin(Scope& scope, const TexturePtr& texture, Container& parent, double fromX, double fromY,
                 double toX, double toY, std::function<void()> onComplete = nullptr, double scale = 1,
                 double seconds = 1);
void removeCoins();  // all that are in flight: they pay what they owe, and call nobody

}  // namespace game::Utils
