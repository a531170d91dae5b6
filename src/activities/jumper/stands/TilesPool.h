#pragma once

#include <map>
#include <vector>

#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

/// The stands of one game that have left the screen and wait for another use.
class TilesPool {
public:
    explicit TilesPool(JumperGameInfo& info) : info_(info) {}

    TilePtr GetTile(TileType type);  // the one put back last, or else a new one; reset
    void PutTile(const TilePtr& tile);

private:
    TilePtr Make(TileType type) const;

    JumperGameInfo& info_;
    std::map<TileType, std::vector<TilePtr>> free_;
};

}  // namespace game::jumper
