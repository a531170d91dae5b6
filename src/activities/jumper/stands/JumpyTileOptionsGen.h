#pragma once

#include <deque>
#include <map>

#include "activities/common/Halves.h"
#include "activities/jumper/Constants.h"
#include "activities/jumper/stands/Patterns.h"

namespace game::jumper {

/// The stands of one endless game: a fixed opening, then patterns, each after a run of plain stands and none
/// twice running. They get harder with the number handed out.
class JumpyTileOptionsGen {
public:
    explicit JumpyTileOptionsGen(const Constants& constants);

    TileOptions GetNextTileOptions();
    patterns::Band GetCurrentLevel() const;

private:
    struct Marks {
        std::map<int, double> x;
        Side sideOfB = Side::right;
    };

    void GenerateSequence();
    void InsertToturialSequence();
    void InsertBaseSequenceEasy();
    void InsertPathToMiddle();
    void InsertCoinSequence();
    void InsertSingleCoinPath(double x, bool isLast);
    void InsertPattern(const patterns::Pattern& pattern);
    void Append(TileType type, double x, double rise, bool moving = false, double jumps = 1);

    Marks DrawMarks(patterns::Columns columns) const;
    double XOf(patterns::Place place, const Marks& marks) const;
    double RiseOf(patterns::Rise rise) const;
    bool IsMoving(patterns::Moves moves) const;
    double NextX(Side side, double from, bool isShort = false) const;
    double RandomPaddingX() const;
    double LastX() const { return queue_.back().X; }

    const Constants constants_;
    const double width_, rise_, centre_;  // of a stand; the standard one; the x of a stand in the middle
    std::deque<TileOptions> queue_;
    unsigned handedOut_ = 0;
    const patterns::Pattern* last_ = nullptr;
};

}  // namespace game::jumper
