#pragma once

#include <functional>

#include "framework/Common.h"

namespace game::Utils {

/// Flies a coin to a counter. It lands, and is gone, also when the scope of the callback has ended.
void AnimateCoin(Scope& scope, const TexturePtr& texture, Container& parent, double fromX, double fromY,
                 double toX, double toY, std::function<void()> onComplete = nullptr, double scale = 1,
                 double seconds = 1);
void removeCoins();  // all that are in flight

}  // namespace game::Utils
