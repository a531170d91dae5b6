/*
 * Holds the table of levels and reads what each kind of catch is worth. A level number selects a
 * row of the table, and goals() gives the used part of that row's goal slots. The rewards come
 * from the figures' XML and are looked up by the figure's id, the same number that the shoals and
 * goals use as a kind.
 */
#include "activities/fishing/FisherSettings.h"

namespace game::fishing {

namespace {

constexpr Shoal NOBODY = {}, GRUMPY = {1, {10, 13}};
constexpr Kinds FLOTSAM = {23, 21, 22};
constexpr bool FLOOR = true;

// clang-format off
constexpr LevelSettings LEVELS[FisherSettings::LAST_LEVEL] = {
  // points, seconds, swimming,   floor,        bad,    bad on the floor, drifting,   goals
    {30,  50, {3, {1, 2}}},
    {0,   50, {1, {4}},          NOBODY,       NOBODY, NOBODY,       NOBODY,            {{{1, 2, 2}, {2, 3, 2}}}},
    {40,  50, {4, {1, 2, 3}},    {1, {7, 9}},  NOBODY, NOBODY,       {2, TREASURES}},
    {40,  60, {3, {1, 2, 3}},    {1, {7, 12}}, NOBODY, NOBODY,       {2, TREASURES}},
    {0,   60, {1, {2}},          NOBODY,       NOBODY, NOBODY,       {1, {1, 2, 3, 4}}, {{{1, 3, 2}, {4, 2, 2}}}},
    {0,   60, {1, {1, 4}},       NOBODY,       GRUMPY, NOBODY,       {2, TREASURES},    {{{4, 3, 2}, {12, 2, 1, FLOOR}}}},
    {60,  80, {3, {2, 4}},       NOBODY,       GRUMPY, {1, {9, 12}}, {4, FLOTSAM}},
    {60,  60, {3, {2, 3, 5, 4}}, {1, {7, 12}}, GRUMPY, NOBODY,       {2, FLOTSAM}},
    {0,   50, {1, {4}},          NOBODY,       GRUMPY, NOBODY,       {1, TREASURES},    {{{7, 2, 1, FLOOR}, {5, 3, 2}}}},
    {0,   50, {1, {3, 4, 5}},    NOBODY,       GRUMPY, NOBODY,       {2, TREASURES},    {{{9, 2, 1, FLOOR}, {12, 2, 1, FLOOR}}}},
    {0,   70, {1, {1, 2, 4}},    NOBODY,       GRUMPY, NOBODY,       {1, {1, 2, 3, 4}}, {{{5, 6, 2}, {2, 8, 2}}}},
    {0,   70, {1, {1, 2, 3, 4}}, {1, {7, 9}},  GRUMPY, NOBODY,       {1, TREASURES},    {{{2, 5, 2}, {4, 6, 2}}}},
    {0,   70, {1, {1, 2, 5}},    {1, {7, 9}},  GRUMPY, NOBODY,       {1, TREASURES},    {{{5, 6, 2}, {4, 6, 3}}}},
    {120, 80, {3, {2, 3, 4}},    {1, {7, 12}}, GRUMPY, {1, {9, 12}}, {1, FLOTSAM}},
    {130, 80, {4, {2, 4}},       {1, {7, 12}}, GRUMPY, {1, {9, 12}}, {1, FLOTSAM}},
};
// Also the answer for 0 and for negative levels.
constexpr LevelSettings DEFAULT_LEVEL =
    {130, 80, {3, {1}},          {1, {7, 9}},  GRUMPY, NOBODY,       {1, {18, 19, 20}}};
// clang-format on

}  // namespace

std::span<const Goal> LevelSettings::goals() const {
    // The first slot with a goal of 0 ends the list, so slots must be filled from the front. Level
    // 1 fills none and yields an empty span; level 2 yields both. The span points into this object
    // and must not outlive it.
    return {goalSlots.begin(), std::ranges::find(goalSlots, 0, &Goal::goal)};
}

const LevelSettings& FisherSettings::GetSettingeByLevel(int level) {
    // Levels count from 1 and the array from 0: level 15 reads LEVELS[14], while 16 gets the
    // default.
    return level >= 1 && level <= LAST_LEVEL ? LEVELS[level - 1] : DEFAULT_LEVEL;
}

FisherSettings::Rewards FisherSettings::ReadFishesPoints(const Xml& figures) {
    Rewards rewards;
    for (const Xml& figure : figures.children()) {
        // Case does not matter, and every other value, even a missing match, means points. If an
        // id appears twice, the later figure wins.
        const bool paysCoins = lowerCase(figure.attribute("point_type")) == "coins";
        rewards[figure.whole("id")] = {figure.whole("points"),
                                       paysCoins ? ScoreType::COINS : ScoreType::POINTS};
    }
    return rewards;
}

}  // namespace game::fishing
