/*
 * Holds the difficulty table and prices that the level, its insects and its tools read.
 */
#pragma once

#include <array>

namespace game::honey_levels {

struct LevelSettings {
    int flies;
    unsigned poisonPrice;
    int fewestDrops, mostDrops;  // of honey to collect
};

inline constexpr int MAX_LEVEL = 10;
inline constexpr unsigned SMASHER_PRICE = 10;

inline constexpr std::array<LevelSettings, MAX_LEVEL> LEVELS{{
    {0, 15, 3, 3},
    {1, 15, 4, 6},
    {2, 15, 4, 6},
    {2, 15, 5, 9},
    {3, 20, 5, 9},
    {3, 20, 5, 9},
    {4, 20, 5, 9},
    {4, 20, 5, 9},
    {5, 20, 5, 9},
    {5, 20, 5, 9},
}};

// Levels count from 1, so level 4 reads entry 3; at() throws outside 1 to MAX_LEVEL.
constexpr const LevelSettings& SettingsOf(int level) { return LEVELS.at(level - 1); }

}  // namespace game::honey_levels
