#pragma once

#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

/// The cracked plank of both modes: it bears one landing, and breaks in two when the character jumps off.
class BrokenTile : public TileBase {
public:
    BrokenTile(JumperGameInfo& info, TileType type) : TileBase(info, type, "cracked_stand") {}

    void reset() override;
    void Mend();  // it bears one more
    CollisionResult WillCollide(Jumper& jumper) override;
    void OnCollision(CollisionResult result, Jumper& jumper) override;
    void RemoveCollidedJumper() override;

private:
    ImagePtr AddHalf(const char* picture, double wobble);
    Tween Drop(DisplayObject& half, double degrees);

    ImagePtr left_, right_;
    Scope moving_{&life()};
};

}  // namespace game::jumper
