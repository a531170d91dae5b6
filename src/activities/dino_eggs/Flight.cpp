#include "activities/dino_eggs/Flight.h"

#include <cmath>

namespace game::dino_eggs {

namespace {

constexpr double SECONDS_ACROSS = 10;  // for the whole stage

}  // namespace

Flight FlightFrom(const engine::Rect& egg, double size, double stageWidth) {
    const bool toRight = egg.centre().x < stageWidth / 2;
    const double toSide = toRight ? stageWidth - egg.x : egg.x;
    const double across = std::max(toSide, 2 * egg.y);  // until it is past both the side and the top
    const double flightWidth = std::trunc(toRight ? toSide : toSide + size);
    return {.toRight = toRight,
            .target = {toRight ? egg.x + across : egg.x - across - size, egg.y - across / 2 - size},
            .seconds = SECONDS_ACROSS * flightWidth / (stageWidth + size)};
}

}  // namespace game::dino_eggs
