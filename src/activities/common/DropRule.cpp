#include "activities/common/DropRule.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"

namespace game {

namespace {

constexpr double REST_ATTEMPTS = 90;  // on a square stage; fewer on a taller one
constexpr int LUCKY_THROW = 5, HIGHEST_THROW = 30;

}  // namespace

bool DropRule::Attempt(std::size_t falling) {
    const bool isLucky = Utils::RandomRange(0, HIGHEST_THROW) == LUCKY_THROW;
    const bool hasRested = ++lastDrop_ > std::floor(REST_ATTEMPTS * StageWidth() / StageHeight());
    if (!isLucky || !hasRested || falling >= MAX_FALLING) return false;
    lastDrop_ = 0;
    return true;
}

}  // namespace game
