/*
 * Writes the endless mode's stands into a queue ahead of need and hands them out one by one. When
 * the queue runs low, GenerateSequence() adds a run of plain stands and then a pattern picked for
 * the current level. The tables give places, rises and movement in symbols, which XOf(), RiseOf()
 * and IsMoving() turn into numbers as the rows are queued. Rises count from the entry before, so
 * the order of the queue has to be kept.
 */
#include "activities/jumper/stands/JumpyTileOptionsGen.h"

#include "activities/common/Chance.h"
#include "framework/base/utils/Random.h"

namespace game::jumper {

using namespace patterns;
using enum TileType;
using Utils::RandomRange;

namespace {

constexpr double STAND_WIDTH = 183;    // design units
constexpr double STANDARD_RISE = 0.7;  // of a jump
// Refilling this early also means that LastX() finds an entry to go on from.
constexpr std::size_t REFILL_AT = 50;
constexpr unsigned EASY_UP_TO = 200, MEDIUM_UP_TO = 400;

/// The opening shows each thing once: stands' widths from the middle, standard rises, ordinary jumps.
constexpr struct {
    // With a default jump of 100, the spring's row throws 200 and the stand after it lies 140
    // higher.
    TileType type;
    double x, rises = 1, jumps = 1;
} TUTORIAL[] = {{NORMAL, 0},   {NORMAL, 1},          {SHIELD, -0.5},   {SPIKE, 0.5},
                {NORMAL, 0.5}, {SPRING, -0.5, 1, 2}, {NORMAL, -0.5, 2}};

Side RandomSide() { return Utils::RandomIndex(2) == 0 ? Side::left : Side::right; }
Side Opposite(Side side) { return side == Side::left ? Side::right : Side::left; }

}  // namespace

// centre_ is worked out from width_, so width_ has to stay declared before it.
JumpyTileOptionsGen::JumpyTileOptionsGen(const Constants& constants)
    : constants_(constants),
      width_(STAND_WIDTH * constants.scale),
      rise_(STANDARD_RISE * constants.DEFAULT_JUMP_HEIGHT),
      centre_((constants.W - width_) / 2) {
    Append(NORMAL, constants.INITIAL_X, 0);
    InsertToturialSequence();
    InsertBaseSequenceEasy();
}

TileOptions JumpyTileOptionsGen::GetNextTileOptions() {
    // A pattern gets the level of the moment it is queued: one written when 200 were handed out is
    // still easy, though its stands come up some 50 later.
    if (queue_.size() <= REFILL_AT) GenerateSequence();
    ++handedOut_;
    const TileOptions next = queue_.front();
    queue_.pop_front();
    return next;
}

Band JumpyTileOptionsGen::GetCurrentLevel() const {
    return handedOut_ <= EASY_UP_TO ? EASY : handedOut_ <= MEDIUM_UP_TO ? MEDIUM : HARD;
}

// Runs and patterns

void JumpyTileOptionsGen::GenerateSequence() {
    const auto list = ListOf(GetCurrentLevel());
    std::vector<const Pattern*> others(list.begin(), list.end());
    // Removes each entry for the last pattern, since a list may hold it several times. At first
    // last_ is null and nothing goes.
    std::erase(others, last_);
    last_ = OneOf(others);
    InsertBaseSequenceEasy();
    last_->rows.empty() ? InsertCoinSequence() : InsertPattern(*last_);
}

void JumpyTileOptionsGen::InsertToturialSequence() {
    for (const auto& [type, x, rises, jumps] : TUTORIAL)
        Append(type, centre_ + x * width_, rises * rise_, false, jumps);
}

/// Pairs of stands side by side.
void JumpyTileOptionsGen::InsertBaseSequenceEasy() {
    const double count = RandomRange(7, 9);
    for (int i = 0; i < count; ++i) {
        // Even stands rise and odd ones stay about level with the one before. A rising stand takes
        // the short step, without a stand's width, so it may overlap the last one in x; a level
        // one has to clear it.
        const bool isAbove = i % 2 == 0;
        const double x = i == 0 ? centre_ : NextX(RandomSide(), LastX(), isAbove);
        Append(NORMAL, x, (isAbove ? rise_ : 0) + RandomRange(-50, 50) * constants_.scale);
    }
}

void JumpyTileOptionsGen::InsertPathToMiddle() {
    Append(NORMAL, NextX(Side::right, LastX()), rise_);
    // Looks at where the first step really ended, and turns left from the right half of the stage,
    // else right.
    Append(NORMAL, NextX(LastX() > constants_.W / 2 ? Side::left : Side::right, LastX()), rise_);
}

/// A rocket that carries past all the columns of coins above it.
void JumpyTileOptionsGen::InsertCoinSequence() {
    const std::size_t rocket = queue_.size();
    Append(ROCKET, NextX(Side::right, LastX()), rise_);
    Append(NORMAL, NextX(Side::right, LastX()), rise_);
    const double columns = RandomRange(3, 7);
    double x = LastX();
    for (int column = 1; column <= columns; ++column) {
        InsertSingleCoinPath(x, column == columns);
        // x is carried along here because LastX() would give the spike that closes the column.
        x = NextX(column % 2 == 1 ? Side::right : Side::left, x);
    }
    Append(NORMAL, NextX(Side::left, LastX()), rise_);
    // Known only now that the random columns are queued. With a default jump of 100 and rises of
    // 70, 35 and 35, the rocket's own included, the throw becomes 240.
    for (std::size_t i = rocket; i < queue_.size(); ++i) queue_[rocket].JumpHeight += queue_[i].YOffset;
}

void JumpyTileOptionsGen::InsertSingleCoinPath(double x, bool isLast) {
    const double coins = RandomRange(7, 15);
    // With a standard rise of 70, ten coins reach 70 + 9 * 35 = 385 above the entry before.
    for (int i = 0; i < coins; ++i) Append(COIN_ONLY, x, i == 0 ? rise_ : rise_ / 2);
    const double beside = NextX(RandomSide(), x);
    Append(FLYING_SPIKE, beside, rise_, !isLast && IsMoving(Moves::twoInThree));
}

void JumpyTileOptionsGen::InsertPattern(const Pattern& pattern) {
    InsertPathToMiddle();
    Marks marks = DrawMarks(pattern.columns);
    int number = 0;
    for (const Row& row : pattern.rows) {
        const double x = XOf(row.x, marks), rise = RiseOf(row.rise);
        // Rows are numbered from 1, and each x is kept for later rows to build on. A row can name
        // only marks already set, as at() throws for a missing one.
        marks.x[++number] = x;
        Append(row.type, x, rise, IsMoving(row.moves), row.jumps);
    }
}

void JumpyTileOptionsGen::Append(TileType type, double x, double rise, bool moving, double jumps) {
    queue_.push_back({type, x, rise, jumps * constants_.DEFAULT_JUMP_HEIGHT, moving});
}

// Reading the tables

JumpyTileOptionsGen::Marks JumpyTileOptionsGen::DrawMarks(Columns columns) const {
    Marks marks;
    const bool isCentred = columns == Columns::aroundCentre, isShort = columns == Columns::closeAroundX0;
    // In design units the margin is about 220 and the longest step 25 + 183 = 208, so a step left
    // from here stays on the stage.
    const double from = isCentred ? centre_ : RandomRange(1.2 * width_, constants_.W - 1.2 * width_);
    marks.x = {{CENTRE, centre_}, {X0, from}};
    if (columns == Columns::none) return marks;
    if (!isCentred) marks.sideOfB = RandomSide();
    marks.x[A] = NextX(Opposite(marks.sideOfB), from, isShort);
    marks.x[B] = NextX(marks.sideOfB, from, isShort);
    return marks;
}

double JumpyTileOptionsGen::XOf(Place place, const Marks& marks) const {
    const double from = marks.x.at(place.mark);
    switch (place.step) {
        case Step::left:
            return NextX(Side::left, from);
        case Step::right:
            return NextX(Side::right, from);
        case Step::likeB:
            return NextX(marks.sideOfB, from);
        case Step::gap:
            return from + RandomPaddingX();
        default:
            return from;
    }
}

double JumpyTileOptionsGen::RiseOf(Rise rise) const {
    switch (rise) {
        case Rise::level:
            return 0;
        case Rise::jump:
            return constants_.DEFAULT_JUMP_HEIGHT;
        case Rise::slight:
            return RandomRange(5, 10);
        default:
            return rise_;
    }
}

bool JumpyTileOptionsGen::IsMoving(Moves moves) const {
    constexpr Moves OF_BAND[] = {Moves::never, Moves::oneInThree, Moves::oneInTwo};
    // OF_BAND is indexed by the level, so its order has to be easy, medium, hard.
    switch (moves == Moves::byBand ? OF_BAND[GetCurrentLevel()] : moves) {
        case Moves::always:
            return true;
        case Moves::oneInTwo:
            return RandomRange(1, 2) == 1;
        case Moves::oneInThree:
            return RandomRange(1, 3) == 1;
        case Moves::twoInThree:
            return RandomRange(1, 3) > 1;
        default:
            return false;
    }
}

/// A step that would leave the stage goes the other way.
double JumpyTileOptionsGen::NextX(Side side, double from, bool isShort) const {
    // Draws a new padding at each call, so a step turned round may differ in length from the one
    // refused.
    const auto step = [&] { return RandomPaddingX() + (isShort ? 0 : width_); };
    const double x = side == Side::right ? from + step() : from - step();
    // With W 600 and stands 100 wide, x may be 500 at most: from 450, a step of 115 to the right
    // would give 565, so the stand goes left, to about 335.
    if (x > constants_.W - width_) return from - step();
    return x < 0 ? from + step() : x;
}

double JumpyTileOptionsGen::RandomPaddingX() const { return RandomRange(10, 25) * constants_.scale; }

}  // namespace game::jumper
