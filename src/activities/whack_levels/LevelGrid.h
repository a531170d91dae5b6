#pragma once

#include "activities/whack_levels/LevelsManager.h"
#include "framework/stage/needs/Needed.h"

namespace game::whack_levels {

/// A tile for each level, "level_1" and on, in rows across the stage: its number and stars, or a lock.
class LevelGrid : public Container {
public:
    /// It stands in the middle of that part of the stage, and shrinks when it doesn't fit.
    LevelGrid(const NeededSheet& sheet, const LevelsManager& levels, double top, double bottom,
              const std::function<void(const Level&)>& onLevelSelected);
};

}  // namespace game::whack_levels
