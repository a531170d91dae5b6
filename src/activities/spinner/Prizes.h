#pragma once

#include <array>

namespace game::spinner {

/// What stands on one sector of the wheel.
struct Prize {
    enum Kind { gold, spins };
    unsigned value;
    Kind kind;

    bool operator==(const Prize&) const = default;
};

constexpr int SECTORS = 12;

std::array<Prize, SECTORS> AllPrizes();

/// The prize for a draw in [0, 1). A child's very first turn brings 100 coins or more.
Prize CalcSelectedArc(double draw, bool wasSpinnerUsed);

}  // namespace game::spinner
