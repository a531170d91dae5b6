#pragma once

#include <span>

#include "activities/jumper/stands/TileOptions.h"

namespace game::jumper {

/// The hand-built stretches of the endless sky, as tables. A stand's x is told by a mark and a step from it.
namespace patterns {

/// 1, 2, 3 ... are the pattern's own stands. X0 is drawn anywhere; A and B are its two columns.
enum Mark { CENTRE = -3, X0 = -2, A = -1, B = 0 };
enum class Step { none, left, right, likeB, gap };  // likeB: to the side on which B lies

struct Place {
    int mark;
    Step step = Step::none;
    constexpr Place(int from, Step by = Step::none) : mark(from), step(by) {}
};

enum class Rise { standard, level, jump, slight };
enum class Moves { never, always, oneInTwo, oneInThree, twoInThree, byBand };

struct Row {
    TileType type;
    Place x;
    Rise rise = Rise::standard;
    Moves moves = Moves::never;
    double jumps = 1;  // how high it throws, in ordinary jumps
};

/// Where A and B lie.
enum class Columns { none, aroundX0, closeAroundX0, aroundCentre };

struct Pattern {
    std::span<const Row> rows;  // none: the flight through the coins, which is made anew each time
    Columns columns = Columns::none;
};

enum Band { EASY, MEDIUM, HARD };
std::span<const Pattern* const> ListOf(Band band);  // a pattern stands in it as often as it weighs

}  // namespace patterns

}  // namespace game::jumper
