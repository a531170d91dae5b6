#pragma once

#include <functional>

namespace game {

/// What a game lends to its parts, which can't end it themselves: it runs what begins a phase, and ends the
/// game if that can't.
using PhaseStarter = std::function<void(const std::function<void()>& phase)>;

}  // namespace game
