#pragma once

#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

// The stands of the endless mode that do something to the character, which is a JumpyJumper.

/// Every landing on it throws high.
class SpringTile : public TileBase {
public:
    explicit SpringTile(JumperGameInfo& info);

    void reset() override;
    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;

private:
    const ClipPtr spring_;
};

/// Its thorns prick who comes down on them; beside them it is a plain stand.
class SpikeTile : public TileBase {
public:
    explicit SpikeTile(JumperGameInfo& info);

    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;
};

/// Gives its jetpack once, and throws as high without it.
class RocketTile : public TileBase {
public:
    explicit RocketTile(JumperGameInfo& info);

    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;
};

/// Gives a bubble at the first landing.
class ShieldTile : public TileBase {
public:
    explicit ShieldTile(JumperGameInfo& info);

    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;
};

/// A prickly ball in the air. Nothing lands on it: it pricks, once, when it is tested.
class FlyingSpike : public TileBase {
public:
    explicit FlyingSpike(JumperGameInfo& info);

    CollisionResult WillCollide(Jumper& jumper) override;
};

}  // namespace game::jumper
