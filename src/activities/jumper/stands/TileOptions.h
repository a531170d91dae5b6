#pragma once

namespace game::jumper {

enum class TileType {
    NORMAL = 1,
    SPRING,
    SPIKE,
    ROCKET,
    SHIELD,
    CRACKED,
    SLEEPY_PART,  // the level mode's plain stand
    SLEEPY_FULL,  // a checkpoint
    SLEEPY_CRACKED,
    SLEEPY_LEVEL,  // the unseen stand on which a game of levels begins
    COIN,
    COIN_ONLY,  // a coin in the air
    FLYING_SPIKE,
};

/// A stand that is still to be placed, in stage pixels.
struct TileOptions {
    TileType Type;
    double X = 0;           // of its left edge; the level mode finds its own
    double YOffset = 0;     // above the stand before it
    double JumpHeight = 0;  // of a spring or a rocket
    bool MovingHorizontally = false;
};

}  // namespace game::jumper
