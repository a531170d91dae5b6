#pragma once

#include "activities/jumper/character/JumpyJumper.h"
#include "activities/jumper/stands/InfiniteTiles.h"
#include "activities/jumper/stands/JumpyTileOptionsGen.h"

namespace game::jumper {

/// The stands of the endless mode, and the character that bounces off them at once.
class JumpyModeInfiniteTiles : public InfiniteTiles {
public:
    explicit JumpyModeInfiniteTiles(JumperGameInfo& info);

    bool JumperMovedDown() override;

    const std::shared_ptr<JumpyJumper> jumper;

protected:
    void AddTile() override;
    void Scrolled(double way) override;

private:
    JumpyTileOptionsGen generator_;
};

}  // namespace game::jumper
