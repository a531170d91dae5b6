#pragma once

#include <functional>

#include "engine/life/Scope.h"

namespace engine {

/// Calls back in the next round, for work that is done a share at a time. The running loop sets it: there is
/// none without one.
inline std::function<void(Scope& scope, std::function<void()> callback)> inNextRound;

}  // namespace engine
