#include "activities/chicks/Dash.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/falling/FallingSchedule.h"

namespace game::chicks {

namespace {

constexpr double SECONDS_ACROSS = 5;  // for the whole stage, without hurry

double Hurry() {
    if (FallingSchedule::IsSprint()) return Between(2, 3);
    const double eagerness = Loop::current().random();
    return eagerness > 0.5 ? 1 + eagerness : 1;
}

}  // namespace

Dash DashFrom(double x, double width, double stageWidth) {
    const bool toRight = x < stageWidth / 2;
    const double targetX = toRight ? stageWidth + width : -width;
    const double flightWidth = std::trunc(std::abs(targetX - x));
    return {.toRight = toRight,
            .targetX = targetX,
            .seconds = SECONDS_ACROSS * flightWidth / stageWidth / Hurry()};
}

}  // namespace game::chicks
