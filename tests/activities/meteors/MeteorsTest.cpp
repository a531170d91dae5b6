/*
 * Plays the falling meteors from their geometry up to a whole round. The first test feeds chosen
 * random numbers to RandomCrossing, the second taps its way through the real app, and the rest use
 * an EvenRun, whose regular timing lets them work out how many meteors are falling at a given
 * second.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "activities/meteors/Crossing.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/support/TestApp.h"

namespace game::meteors {
namespace {

using support::EvenRun;
using support::RealApp;

TEST(Meteors, CrossToTheOtherHalfAndPassThroughASideNearACorner) {
    // A width of 1000 widened by 100 on either side makes 1200: 0.25 of it less 100 is 200, and
    // 0.5 of the right half, 500 to 1100, is 800. The cases near a corner take four numbers
    // instead of two.
    const struct {
        std::vector<double> dice;
        Point from, to;
    } CASES[] = {
        {{0.25, 0.5}, {200, -100}, {800, 2100}},
        {{0.5, 0.5}, {500, -100}, {200, 2100}},  // the middle counts as the right half
        {{0, 0.5, 0.9, 0.25}, {-100, 100}, {1040, 2050}},
        {{0.95, 0.25, 0, 0.5}, {1040, 50}, {-100, 2000}},
    };
    support::TestApp app;
    for (const auto& [dice, from, to] : CASES) {
        // Each case gets a fresh counter, and at() throws if more numbers are drawn than it lists.
        app.loop.dice = [dice = dice, next = 0u]() mutable { return dice.at(next++); };
        const Crossing way = RandomCrossing(1000, 2000, 100);
        EXPECT_NEAR(std::hypot(way.from.x - from.x, way.from.y - from.y), 0, 1e-6) << from.x;
        EXPECT_NEAR(std::hypot(way.to.x - to.x, way.to.y - to.y), 0, 1e-6) << from.x;
    }
}

TEST(Meteors, AChildBurstsAllSevenAndComesBackToTheCards) {
    RealApp app("meteors", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const auto isInReach = [&app] {
        const DisplayPtr meteor = app.shown("meteor");
        return meteor && meteor->y() > 600;
    };
    for (int burst = 0; burst < 7; ++burst) {
        ASSERT_TRUE(app.waitFor(isInReach)) << burst;
        app.play({"tap meteor"});
        EXPECT_TRUE(app.shown("burst"));
    }
    EXPECT_TRUE(app.comesBackToGames(1.5));
    EXPECT_EQ(app.events("activity_"), 0);
}

// In an even run one comes every 2.2 s from 0.3 s on, and falls for 5.4 s.
TEST(Meteors, LeftAloneTheyAreOverWhenTheLastHasLeftAlsoInASecondRun) {
    EvenRun app("meteors");
    app.play({"seconds 7"});
    app.replay();
    // The seventh starts at 0.3 + 6 * 2.2 = 13.5 s and is gone at 18.9 s. The run cut off at 7 s
    // must add no end of its own.
    app.play({"seconds 20"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 18.9, 0.05);
    EXPECT_EQ(app.sounding("rush"), 0);
}

TEST(Meteors, TheyStandInSilenceBehindTheExitQuestion) {
    EvenRun app("meteors");
    app.play({"seconds 3"});
    const double height = app.shown("meteor")->y();
    EXPECT_GT(app.sounding("rush"), 0);
    app.play({"tap back_button", "seconds 1", "leave", "return", "seconds 1"});
    EXPECT_EQ(app.sounding("rush"), 0);
    EXPECT_NEAR(app.shown("meteor")->y(), height, 20);
    app.play({"tap cancel", "rounds 2"});
    EXPECT_GT(app.sounding("rush"), 0);
}

TEST(Meteors, ATappedOneFallsSilentAndIsDoneOnceAtTheEndOfItsBurst) {
    EvenRun app("meteors");
    app.play({"seconds 5", "leave", "return", "rounds 2"});
    // They started at 0.3, 2.5 and 4.7 s. A second later the first has gone, at 5.7 s, and the tap
    // silences another, so one is left.
    EXPECT_EQ(app.sounding("rush"), 3);
    app.play({"seconds 1", "tap meteor"});
    EXPECT_EQ(app.sounding("rush"), 1);

    app.playUntil(17);  // only the last is left
    const Point last = app.shown("meteor")->bounds().centre();
    app.player.tap(last);
    const double tapped = app.now();
    // The second tap must neither count nor restart the burst, as the end is measured from the
    // first.
    app.player.tap(last);
    app.play({"seconds 4"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - tapped, 8.0 / 12, 0.07);
}

}  // namespace
}  // namespace game::meteors
