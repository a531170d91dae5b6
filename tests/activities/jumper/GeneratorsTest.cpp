/*
 * Draws stands straight from the two generators, without a running game, and checks the order,
 * number and difficulty of what they give. The level generator makes roads that end in a
 * checkpoint, and the endless one strings patterns together from bands that get harder. Both are
 * fed by the dice of the fixture's loop, which some tests fix to get a known result.
 */
#include <gtest/gtest.h>

#include <set>

#include "activities/jumper/stands/JumpyTileOptionsGen.h"
#include "activities/jumper/stands/SleepyTileOptionsGen.h"
#include "engine/host/Loop.h"

namespace game::jumper {
namespace {

using enum TileType;
using Stream = std::vector<TileOptions>;

constexpr Constants STAGE{768, 1280, 1};
constexpr double J = 256, S = 0.7 * J;

struct JumperStreams : testing::Test {
    // Takes a named generator, which goes on where the last call stopped, as well as a temporary
    // one that starts afresh.
    template <class Generator>
    static Stream Take(Generator&& generator, int count) {
        Stream stream;
        while (count-- > 0) stream.push_back(generator.GetNextTileOptions());
        return stream;
    }
    static auto Count(const Stream& stream, TileType type) {
        return std::ranges::count(stream, type, &TileOptions::Type);
    }

    engine::Loop loop{{}};
};

TEST_F(JumperStreams, ALevelIsARoadUpToACheckpoint) {
    // A stored 0 is played as level 1. The 32 records of level 12 are its opening record, 30
    // stands and the checkpoint; the level after it has no opening record and so takes 31.
    for (const auto& [stored, records] : {std::pair{0, 11}, {1, 11}, {12, 32}}) {
        SleepyTileOptionsGen generator(STAGE, stored);
        const Stream first = Take(generator, records), second = Take(generator, 31);
        EXPECT_EQ(first.front().Type, SLEEPY_LEVEL);
        for (const Stream& level : {first, second}) {
            EXPECT_EQ(level.back().Type, SLEEPY_FULL) << stored;
            EXPECT_EQ(Count(level, SLEEPY_FULL), 1) << stored;
        }
    }
}

TEST_F(JumperStreams, HigherLevelsSlideAndCrackMore) {
    // A throw of 26 in 100 is the last that slides on level 2, and the last that cracks on level 42.
    loop.dice = [] { return 0.255; };
    for (const auto& [level, sliding, cracked] :
         {std::tuple{1, 0, 0}, {2, 29, 0}, {41, 29, 0}, {42, 29, 30}}) {
        const Stream stream = Take(SleepyTileOptionsGen(STAGE, level), level == 1 ? 11 : 32);
        EXPECT_EQ(std::ranges::count(stream, true, &TileOptions::MovingHorizontally), sliding) << level;
        EXPECT_EQ(Count(stream, SLEEPY_CRACKED), cracked) << level;
    }
}

TEST_F(JumperStreams, EveryPatternHasItsStandsAndNamesOnlyEarlierOnes) {
    using Sizes = std::multiset<std::size_t>;
    // Multisets of row counts, so the order of the patterns within a band is free, but two of
    // equal length must both be there.
    const std::pair<patterns::Band, Sizes> BANDS[] = {
        {patterns::EASY, {0, 0, 7, 8, 9, 10}},
        {patterns::MEDIUM, {0, 0, 7, 8, 9, 12}},
        {patterns::HARD, {0, 0, 0, 0, 0, 7, 7, 8, 8, 8, 8, 8, 8, 9, 9, 9, 9, 10, 12, 18, 18}}};
    for (const auto& [band, expected] : BANDS) {
        Sizes sizes;
        for (const patterns::Pattern* pattern : patterns::ListOf(band)) {
            sizes.insert(pattern->rows.size());
            int number = 0;
            // A row may name only rows before it: the first can have a mark of 0 at most, the
            // third 2 at most.
            for (const patterns::Row& row : pattern->rows) EXPECT_LT(row.x.mark, ++number);
        }
        EXPECT_EQ(sizes, expected);
    }
}

TEST_F(JumperStreams, TheEndlessStreamGetsHarderAfter201And401Stands) {
    JumpyTileOptionsGen generator(STAGE);
    // The counts add up to 200, 201, 400 and 401, the stands on both sides of each change.
    for (const auto& [more, band] : {std::pair{200, patterns::EASY},
                                     {1, patterns::MEDIUM},
                                     {199, patterns::MEDIUM},
                                     {1, patterns::HARD}}) {
        Take(generator, more);
        EXPECT_EQ(generator.GetCurrentLevel(), band);
    }
}

TEST_F(JumperStreams, NoPatternComesTwiceRunning) {
    loop.dice = [] { return 0.0; };  // always the first that may: coins, then thorns, then coins
    std::vector<TileType> telling;
    for (const TileOptions& stand : Take(JumpyTileOptionsGen(STAGE), 120))
        if (stand.Type == ROCKET || stand.Type == CRACKED) telling.push_back(stand.Type);
    EXPECT_EQ(telling, (std::vector{ROCKET, CRACKED, ROCKET, CRACKED}));
}

TEST_F(JumperStreams, ARocketCarriesPastItsCoinsAndAllStandsAreOnTheStage) {
    const Stream stream = Take(JumpyTileOptionsGen(STAGE), 5000);
    int flights = 0;
    // The 120 records kept in reserve give the inner loop room to find the end of a flight, since
    // it has no bound of its own.
    for (std::size_t i = 0; i + 120 < stream.size(); ++i) {
        EXPECT_TRUE(stream[i].X >= 0 && stream[i].X + 183 <= STAGE.W) << i;
        if (stream[i].Type != ROCKET || stream[i + 2].Type != COIN_ONLY) continue;
        // The base is 3 * 179.2 + 256 = 793.6. A coin adds 89.6 and anything else before the next
        // normal stand 268.8, so ten coins and one ball give 1958.4.
        double height = 3 * S + J;
        std::size_t next = i + 2;
        for (; stream[next].Type != NORMAL; ++next)
            height += stream[next].Type == COIN_ONLY ? S / 2 : 1.5 * S;
        EXPECT_NEAR(stream[i].JumpHeight, height, 0.01);
        EXPECT_FALSE(stream[next - 1].MovingHorizontally);
        ++flights;
    }
    // Without this the checks on flights could pass with no flight seen.
    EXPECT_GT(flights, 10);
}

}  // namespace
}  // namespace game::jumper
