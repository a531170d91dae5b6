#include "activities/whack_minute/Rules.h"

#include "framework/base/utils/Random.h"

namespace game::whack_minute {

namespace {

constexpr int SCORE = 10, FAST_SCORE = 20;
constexpr double QUICKENING = 0.9;
constexpr int PACES = 10;  // of those that are not fast

// For each pixel that the figure sinks.
constexpr double HIT_TOP_SINKS = 74.0 / 57, HIT_HEIGHT_SHRINKS = 27.0 / 19;

}  // namespace

void Difficulty::Grow(int positions) {
    animalMoveMaxDelay = std::max(animalMoveMaxDelay * QUICKENING, animalMoveMinDelay);
    if (currentHoles < positions) ++currentHoles;
}

Appearance Difficulty::DrawAppearance() const {
    const bool isBomb = Utils::RandomRange(0, 9) == 5;
    const bool isFast = Utils::RandomRange(1, 10) == 10 && animalMoveMaxDelay > animalMoveMinDelay;
    if (isFast) return {isBomb, FAST_SCORE, animalMoveMinDelay};
    const double least = std::max(animalMoveMaxDelay / 2, animalMoveMinDelay);
    return {isBomb, SCORE, least + Utils::RandomRange(1, PACES) * (animalMoveMaxDelay - least) / PACES};
}

engine::Rect HitRectangle(const engine::Rect& raised, double sunk) {
    return {raised.x, raised.y + HIT_TOP_SINKS * sunk, raised.width,
            raised.height - HIT_HEIGHT_SHRINKS * sunk};
}

}  // namespace game::whack_minute
