#include "activities/jumper/stands/TilesPool.h"

#include "activities/jumper/stands/BrokenTile.h"
#include "activities/jumper/stands/CoinTile.h"
#include "activities/jumper/stands/JumpyTiles.h"
#include "activities/jumper/stands/SleepyTiles.h"

namespace game::jumper {

TilePtr TilesPool::GetTile(TileType type) {
    std::vector<TilePtr>& waiting = free_[type];
    if (waiting.empty()) waiting.push_back(Make(type));
    const TilePtr tile = waiting.back();
    waiting.pop_back();
    tile->reset();
    return tile;
}

void TilesPool::PutTile(const TilePtr& tile) {
    tile->StopMoveHorizontally();
    free_[tile->Type()].push_back(tile);
}

TilePtr TilesPool::Make(TileType type) const {
    using enum TileType;
    switch (type) {
        case SPRING:
            return std::make_shared<SpringTile>(info_);
        case SPIKE:
            return std::make_shared<SpikeTile>(info_);
        case ROCKET:
            return std::make_shared<RocketTile>(info_);
        case SHIELD:
            return std::make_shared<ShieldTile>(info_);
        case CRACKED:
        case SLEEPY_CRACKED:
            return std::make_shared<BrokenTile>(info_, type);
        case SLEEPY_PART:
            return std::make_shared<SleepyPartTile>(info_);
        case SLEEPY_FULL:
            return std::make_shared<SleepyFullTile>(info_);
        case SLEEPY_LEVEL:
            return std::make_shared<SleepyLevelTile>(info_);
        case COIN:
            return std::make_shared<CoinTile>(info_);
        case COIN_ONLY:
            return std::make_shared<FlyingCoin>(info_);
        case FLYING_SPIKE:
            return std::make_shared<FlyingSpike>(info_);
        default:
            return std::make_shared<TileBase>(info_, NORMAL);
    }
}

}  // namespace game::jumper
