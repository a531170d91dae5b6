#include "activities/whack_levels/Rules.h"

#include <algorithm>
#include <numeric>

#include "activities/common/Chance.h"
#include "framework/base/utils/Random.h"

namespace game::whack_levels {

namespace {

using Utils::RandomRange;

constexpr double WARM_UP = 0.05;  // of the time: fewer moles so far

bool UseMole(double timeLeft) { return RandomRange(0, 10) < (1 - timeLeft <= WARM_UP ? 4 : 5); }

bool UseBomb() { return RandomRange(0, 9) < 5; }

const Kind& DrawMole(const MoleCounts& needed) {
    const auto [first, second, third] = needed;
    if (first > second + third) return MOLE_1;
    if (second > first + third) return MOLE_2;
    if (third > first + second) return MOLE_3;
    const auto winsTie = [most = std::ranges::max(needed)](int count) {
        return count > 0 && count == most && static_cast<int>(RandomRange(0, 100)) % 3 < 2;
    };
    return winsTie(second) ? MOLE_2 : winsTie(third) ? MOLE_3 : MOLE_1;
}

}  // namespace

int Total(const MoleCounts& counts) { return std::reduce(counts.begin(), counts.end()); }

const Kind& DrawKind(const MoleCounts& needed, double timeLeft) {
    if (UseMole(timeLeft)) return DrawMole(needed);
    return UseBomb() ? BOMB_ANIMAL : OneOf(FRIENDLY_ANIMALS);
}

double GetAnimalMoveDelay(const Kind& kind) {
    if (kind.IsSprintAnimal()) return kind.moveDelay;
    return ANIMAL_MOVE_MAX_DELAY / 2 * (1 + RandomRange(1, 10) / 10);
}

double GetNextObjectDelay(double timeLeft) { return 0.3 + 1.4 * timeLeft + 0.3 * timeLeft * timeLeft; }

/// One after each quarter of the time, and sooner when the task goes well.
bool IsStarTime(double timeLeft, int starsAppeared, double finishedPercentage) {
    if (starsAppeared >= STARS_NUM) return false;
    const double used = 1 - timeLeft, due = 0.25 * (starsAppeared + 1);
    return (used > due && used < due + 0.125) || (used < 0.5 && finishedPercentage > 0.5) ||
           (used > 0.5 && finishedPercentage > 0.8);
}

}  // namespace game::whack_levels
