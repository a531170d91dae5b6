#pragma once

#include <optional>

#include "activities/jumper/character/Jumper.h"

namespace game::jumper {

/// The character of the level mode: it stays where it lands, unless a chain jump was asked for.
class SleepyJumper : public Jumper {
public:
    static constexpr double FEET = 0.65;  // below its place, in its heights

    SleepyJumper(JumperGameInfo& info, InfiniteTiles& tilesManager) : Jumper(info, tilesManager, {FEET, 2}) {}

    void OnCollision(const TilePtr& stand) override;

    std::optional<Side> JumpOnCollision;  // a chain jump at this landing, to that side

protected:
    void MoveDown() override;
};

}  // namespace game::jumper
