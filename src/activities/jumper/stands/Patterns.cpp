/*
 * Holds the patterns of the endless mode as constant tables, and ListOf() gives the choices for a
 * level. A row gives type, place, rise, movement and jump in that order, and may stop early to
 * take the defaults. A place builds on a named mark or on the number of an earlier row, counted
 * from 1. Adding or removing a row therefore means renumbering the references to rows after it.
 */
#include "activities/jumper/stands/Patterns.h"

namespace game::jumper {

namespace patterns {

namespace {

using enum TileType;
using enum Moves;
using enum Columns;

constexpr Rise S = Rise::standard, LEVEL = Rise::level, J = Rise::jump;
// Takes a mark or a row number alike: Left(B) is a step left of column B, Left(6) a step left of
// the sixth row.
constexpr Place Left(int mark) { return {mark, Step::left}; }
constexpr Place Right(int mark) { return {mark, Step::right}; }

// clang-format off
constexpr Row SPIKE_EASY[] = {
    {NORMAL, X0}, {NORMAL, A}, {NORMAL, Right(A), LEVEL}, {SHIELD, B, S, oneInTwo}, {SPIKE, B},
    {CRACKED, Left(B), S, oneInThree}, {NORMAL, Left(6)}};
// Left(6) builds on the cracked plank, which is the sixth row here as in the easy table.
constexpr Row SPIKE_MEDIUM[] = {
    {NORMAL, X0}, {SHIELD, A}, {NORMAL, Right(A), LEVEL}, {SPIKE, B}, {NORMAL, B, S, oneInTwo},
    {CRACKED, Left(B), S, oneInTwo}, {NORMAL, Left(6)}};
// The shield lies level with a plain stand, so it can be missed before the thorns of row 6.
constexpr Row SPIKE_HARD[] = {
    {SHIELD, Right(X0)}, {NORMAL, X0, LEVEL}, {NORMAL, B}, {NORMAL, A}, {NORMAL, B},
    {SPIKE, A}, {NORMAL, B, S, always}, {NORMAL, A, S, always}, {NORMAL, CENTRE, S, always}};

// With a default jump of 100 the rocket throws 700, of which the next three stands, a full jump
// apart, take up only 300.
constexpr Row ROCKET_EASY[] = {
    {NORMAL, X0}, {ROCKET, A, S, never, 7}, {NORMAL, Left(A), J}, {NORMAL, Right(3), J}, {NORMAL, Left(4), J},
    {NORMAL, {4, Step::likeB}, LEVEL}, {NORMAL, 6}, {SPIKE, 6}, {NORMAL, 6, S, oneInTwo},
    {NORMAL, A, S, oneInTwo}};
constexpr Row ROCKET_MEDIUM[] = {
    {NORMAL, X0}, {ROCKET, Right(X0), S, oneInTwo, 7}, {NORMAL, Left(2), J}, {NORMAL, Right(3), J},
    {NORMAL, Left(4), J}, {NORMAL, Left(4)}, {SPIKE, Left(6)}, {NORMAL, 7, LEVEL},
    {NORMAL, Left(8), Rise::slight}, {SPIKE, 9}, {NORMAL, 9, S, oneInTwo}, {NORMAL, 9, S, oneInTwo}};
// After the first, each row builds on the one just before, so a shift low down moves all above it.
// The thorns in rows 6, 11 and 16 are level with rows 5, 12 and 15, which leaves a way past them.
constexpr Row ROCKET_HARD[] = {
    {NORMAL, X0}, {NORMAL, Left(1), LEVEL}, {NORMAL, 2}, {CRACKED, Right(3), LEVEL}, {SHIELD, 4},
    {SPIKE, Left(5), LEVEL}, {ROCKET, Right(6), S, never, 7}, {NORMAL, Left(7), J}, {NORMAL, Right(8), J},
    {SHIELD, Left(9), J}, {SPIKE, 10}, {NORMAL, Left(11), LEVEL}, {NORMAL, 12}, {CRACKED, Right(13), LEVEL},
    {SHIELD, 14}, {SPIKE, Left(15), LEVEL}, {NORMAL, 16}, {NORMAL, Right(17), LEVEL}};

// Two standard rises make 1.4 jumps: too much for an ordinary jump, but within the spring's 1.9.
constexpr Row SPRING_EASY[] = {
    {NORMAL, X0}, {NORMAL, B, S, byBand}, {SPRING, A, S, never, 1.9}, {SHIELD, Right(A), LEVEL}, {SPIKE, B},
    {NORMAL, A, S, byBand}, {NORMAL, B}, {NORMAL, A, LEVEL}, {NORMAL, CENTRE, S, always}};
// Step::gap moves the stand by the padding alone, so it lies nearly over column A.
constexpr Row SPRING_MEDIUM[] = {
    {NORMAL, CENTRE}, {NORMAL, A, S, byBand}, {SPRING, A, S, never, 1.6}, {SPIKE, Right(A)}, {SHIELD, A},
    {NORMAL, A}, {SPIKE, A, S, always}, {NORMAL, {A, Step::gap}}, {NORMAL, CENTRE, S, always}};
constexpr Row SPRING_HARD[] = {
    {NORMAL, CENTRE}, {NORMAL, B, S, always}, {SHIELD, Right(A), S, always}, {SPRING, A, S, always, 1.9},
    {NORMAL, B, S, always}, {SPIKE, A, S, always}, {NORMAL, B, S, always}, {NORMAL, CENTRE, S, always}};

// byBand follows the level at the time of queuing, not the table's name: these rows stand still in
// the easy level, but about half of them move when HARD_LIST brings the table back.
constexpr Row CRACKED_EASY[] = {
    {NORMAL, X0}, {CRACKED, B}, {NORMAL, A, S, byBand}, {CRACKED, B}, {NORMAL, A, S, byBand},
    {CRACKED, B}, {NORMAL, A, S, byBand}, {NORMAL, CENTRE, S, always}};
constexpr Row CRACKED_MEDIUM[] = {
    {NORMAL, X0}, {CRACKED, B, S, always}, {NORMAL, A}, {CRACKED, B, S, always}, {NORMAL, A, S, always},
    {CRACKED, B, S, byBand}, {NORMAL, A}, {NORMAL, CENTRE, S, always}};
// Rows 4 to 6 are cracked planks one after another, and the table ends on one too; the plain run
// queued next follows it.
constexpr Row CRACKED_HARD[] = {
    {NORMAL, X0}, {CRACKED, B, S, always}, {NORMAL, A}, {CRACKED, B, S, always}, {CRACKED, A, S, always},
    {CRACKED, B, S, always}, {NORMAL, A}, {CRACKED, CENTRE, S, always}};

// Having no rows is its mark: the generator then builds a rocket and columns of coins itself.
constexpr Pattern coins{};
// These arrays are indexed by Band, so each has to keep the order easy, medium, hard.
constexpr Pattern spike[] = {{SPIKE_EASY, aroundX0}, {SPIKE_MEDIUM, aroundX0}, {SPIKE_HARD, aroundX0}};
// The medium and hard tables name no columns, so their rows use X0 and row numbers but never A or
// B.
constexpr Pattern rocket[] = {{ROCKET_EASY, aroundX0}, {ROCKET_MEDIUM}, {ROCKET_HARD}};
constexpr Pattern spring[] = {
    {SPRING_EASY, aroundX0}, {SPRING_MEDIUM, aroundCentre}, {SPRING_HARD, aroundCentre}};
constexpr Pattern cracked[] = {
    {CRACKED_EASY, closeAroundX0}, {CRACKED_MEDIUM, aroundX0}, {CRACKED_HARD, aroundX0}};

// An entry that stands twice has more chances in the draw, as the coins do here.
constexpr const Pattern* EASY_LIST[] = {
    &coins, &spike[EASY], &rocket[EASY], &coins, &cracked[EASY], &spring[EASY]};
constexpr const Pattern* MEDIUM_LIST[] = {
    &coins, &spike[MEDIUM], &rocket[MEDIUM], &coins, &cracked[MEDIUM], &spring[MEDIUM]};
// Of 21 entries the coins have five and each hard pattern two; each medium and easy one has a
// single entry.
constexpr const Pattern* HARD_LIST[] = {
    &coins, &cracked[HARD], &spike[HARD], &rocket[HARD], &spring[HARD], &coins,
    &coins, &cracked[HARD], &spike[HARD], &rocket[HARD], &spring[HARD],
    &coins, &cracked[MEDIUM], &spike[MEDIUM], &rocket[MEDIUM], &spring[MEDIUM],
    &coins, &cracked[EASY], &spike[EASY], &rocket[EASY], &spring[EASY]};
// clang-format on

constexpr std::span<const Pattern* const> LISTS[] = {EASY_LIST, MEDIUM_LIST, HARD_LIST};

}  // namespace

// The span looks into constant tables that last as long as the program, so pointers taken from it
// may be kept, as the generator does with its last pattern.
std::span<const Pattern* const> ListOf(Band band) { return LISTS[band]; }

}  // namespace patterns

}  // namespace game::jumper
