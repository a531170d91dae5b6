#pragma once

namespace game {

/// What comes down the road, a flag a kind. Each item has exactly one. `ROCKET`, which flies at the player,
/// and `SPEED`, which gives him a boost, are ready to be used, but no race of this app releases any.
struct ObstacleTypes {
    enum : unsigned {
        VEHICLE = 1,
        OBSTACLE = 2,
        ROCKET = 4,
        COIN = 8,
        MAGNET = 16,
        SPEED = 32,
        SHIELD = 64,
        WEAPON = 128,
    };
    static constexpr unsigned BLOCKERS = VEHICLE | OBSTACLE | ROCKET;
};

/// What the player's car has working for it, combined.
struct PlayerMode {
    enum : unsigned { REGULAR = 0, MAGNET_ACTIVE = 1, SHEILD_ACTIVE = 2, SPEED_ACTIVE = 4 };
};

}  // namespace game
