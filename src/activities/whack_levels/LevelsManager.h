#pragma once

#include "activities/whack_levels/Rules.h"
#include "framework/Common.h"

namespace game::whack_levels {

struct Level {
    int num;      // from 0
    double time;  // seconds
    MoleCounts moles;
};

/// The levels of a `levels` element, and how far the child has come in them.
class LevelsManager {
public:
    explicit LevelsManager(const Xml& xml);  // a level without moles or time is an error

    int cols() const { return cols_; }
    int GetNumLevels() const { return static_cast<int>(levels_.size()); }
    const Level& GetLevel(int num) const { return levels_.at(num); }
    const Level& GetCurrentLevel() const;  // the highest that is open
    int numStars(int level) const;

    void Won(int level, int numStar);  // keeps the most stars; the highest open level opens the next

private:
    const int cols_;
    std::vector<Level> levels_;
};

}  // namespace game::whack_levels
