#pragma once

#include "engine/data/Geometry.h"

namespace game::whack_minute {

/// Who comes out of a hole next.
struct Appearance {
    bool isBomb = false;
    int score = 0;       // for a hit
    double seconds = 0;  // up, and as long again down
};

/// It grows with each minute that is played to its end.
struct Difficulty {
    static constexpr double animalMoveMinDelay = 0.8;

    int currentHoles = 8;
    double animalMoveMaxDelay = 2.5;

    void Grow(int positions);
    Appearance DrawAppearance() const;
};

/// Where a tap hits a figure that has sunk so far below its raised place. Empty once little of it shows.
engine::Rect HitRectangle(const engine::Rect& raised, double sunk);

}  // namespace game::whack_minute
