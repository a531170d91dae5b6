#pragma once

#include <vector>

#include "framework/Common.h"

namespace game {

inline constexpr double FIREWORK_DELAY = 0.5;  // seconds between the first bursts of the three

/// The pictures of a firework show, without its sounds. Three clips come into `sky` in turn, the first after
/// `delay`, each at a height of its own. They burst again and again, anywhere across, until the scope ends.
void StartFireworkBursts(Clock& clock, Scope& scope, const ContainerPtr& sky,
                         const std::vector<ClipPtr>& bursts, double delay);

}  // namespace game
