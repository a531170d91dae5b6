#pragma once

#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

/// A stand whose coin goes to who lands on it or falls through the coin.
class CoinTile : public TileBase {
public:
    static constexpr double COIN_GAP = 2;  // pixels above the stand

    explicit CoinTile(JumperGameInfo& info, TileType type = TileType::COIN);

    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;

protected:
    void CollectCoin();  // if it is still there
};

/// A coin in the air. Nothing lands on it: it is collected when it is tested.
class FlyingCoin : public CoinTile {
public:
    explicit FlyingCoin(JumperGameInfo& info) : CoinTile(info, TileType::COIN_ONLY) {}

    CollisionResult WillCollide(Jumper& jumper) override;
};

}  // namespace game::jumper
