#pragma once

#include <cstddef>

/// What the dice decide in the math bonus. Contents are known by their place in the list.
namespace game::math_bonus {

inline constexpr std::size_t MIN_CONTENTS = 5;

std::size_t DrawTarget(std::size_t contents);  // never the first
/// One of five different contents and the target as a sixth: it comes more often than any other.
std::size_t DrawContent(std::size_t contents, std::size_t target);
double DrawFlightSeconds(bool hasShooter);

}  // namespace game::math_bonus
