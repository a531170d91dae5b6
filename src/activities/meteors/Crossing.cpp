#include "activities/meteors/Crossing.h"

#include "activities/common/Chance.h"

namespace game::meteors {

namespace {

constexpr double MARGIN = 0.1;  // of the stage: how far beside it, and how far from a corner
constexpr double HALF = 0.6;    // of the stage: half of it, with one margin

}  // namespace

Crossing RandomCrossing(double stageWidth, double stageHeight, double meteorHeight) {
    const auto isBeside = [stageWidth](double x) { return x < 0 || x > stageWidth; };
    Point from, to;
    from.x = Between(-MARGIN, 1 + MARGIN) * stageWidth;
    from.y = isBeside(from.x) ? Between(0, MARGIN) * stageHeight : -meteorHeight;
    to.x = (Between(0, HALF) - MARGIN + (from.x < stageWidth / 2 ? HALF : 0)) * stageWidth;
    to.y = stageHeight + meteorHeight - (isBeside(to.x) ? Between(0, MARGIN) * stageHeight : 0);
    return {from, to};
}

}  // namespace game::meteors
