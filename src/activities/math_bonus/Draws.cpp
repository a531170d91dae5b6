/*
 * Turns random indexes into the target, the content of each flying object and the length of its
 * flight.
 */
#include "activities/math_bonus/Draws.h"

#include "activities/common/Chance.h"
#include "framework/base/utils/Random.h"

namespace game::math_bonus {

namespace {

constexpr double SHOT_SECONDS = 1.5, DRIFT_SECONDS = 3;  // the quickest flights, with a shooter and without
constexpr double SECONDS_PER_PACE = 0.5;
constexpr std::size_t PACES = 5;

}  // namespace

// With ten contents the result runs from 1 to 9.
std::size_t DrawTarget(std::size_t contents) { return 1 + Utils::RandomIndex(contents - 1); }

std::size_t DrawContent(std::size_t contents, std::size_t target) {
    std::vector<unsigned> entries =
        Utils::GetRandomIndexes(static_cast<unsigned>(contents - 1), MIN_CONTENTS);
    entries.push_back(static_cast<unsigned>(target));
    // A target that is also among the five has two chances in six, otherwise one.
    return OneOf(entries);
}

double DrawFlightSeconds(bool hasShooter) {
    // Gives 1.5 to 3.5 seconds with a shooter, 3 to 5 without.
    const auto pace = static_cast<double>(Utils::RandomIndex(PACES));
    return (hasShooter ? SHOT_SECONDS : DRIFT_SECONDS) + SECONDS_PER_PACE * pace;
}

}  // namespace game::math_bonus
