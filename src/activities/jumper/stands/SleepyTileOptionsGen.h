#pragma once

#include <deque>

#include "activities/jumper/Constants.h"
#include "activities/jumper/stands/TileOptions.h"

namespace game::jumper {

/// The stands of one game of levels: the starting stand, then a road and a checkpoint for each level.
/// The higher the level, the more of them slide or are cracked.
class SleepyTileOptionsGen {
public:
    SleepyTileOptionsGen(const Constants& constants, int storedLevel);

    TileOptions GetNextTileOptions();
    static int LevelHeight(int level);  // in ordinary jumps: the steps of its progress bar

private:
    void GenerateLevel();
    void GenerateRoadTile(bool mayMove);
    bool Chance(int headStart) const;
    void Append(TileType type, bool moving = false);

    const double jumpHeight_;
    int level_;  // that is generated next
    std::deque<TileOptions> queue_;
    bool levelTileDone_ = false;
};

}  // namespace game::jumper
