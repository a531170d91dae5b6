#pragma once

#include <functional>
#include <memory>

#include "engine/life/Scope.h"

namespace engine {

/// Calls back in the next round, for work that is done a share at a time. The running loop sets it: there is
/// none without one.
inline std::function<void(Scope& scope, std::function<void()> callback)> inNextRound;

/// Each call that waits for its round holds it.
inline const std::shared_ptr<bool> waitsForRound = std::make_shared<bool>();
/// Some of that work isn't done yet, such as a large picture on its way to the graphics side.
inline bool workIsLeft() { return waitsForRound.use_count() > 1; }

}  // namespace engine
