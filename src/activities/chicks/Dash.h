#pragma once

namespace game::chicks {

/// The way of a tapped chick out of the stage: level, through the farther side.
struct Dash {
    bool toRight;
    double targetX;  // of its middle
    double seconds;
};

/// From a left edge at `x`. The dice say how much it hurries.
Dash DashFrom(double x, double width, double stageWidth);

}  // namespace game::chicks
