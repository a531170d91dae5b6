#include <gtest/gtest.h>

#include "activities/chicks/Dash.h"
#include "tests/activities/common/EvenRun.h"

namespace game::chicks {
namespace {

using support::EvenRun;
using support::RealApp;

TEST(Chicks, ADashGoesThroughTheFartherSideAsFastAsTheDiceSay) {
    const struct {
        double x;
        std::vector<double> throws;
        double targetX, seconds;
    } CASES[] = {
        {99.5, {0.2, 0.5}, 1100, 5},
        {500, {0.2, 0.5}, -100, 3},  // the middle counts as the right half
        {500, {0.2, 0.6}, -100, 3 / 1.6},
        {500, {0.19, 0.4}, -100, 3 / 2.4},
    };
    RealApp app("");
    for (const auto& row : CASES) {
        app.loop.dice = [throws = row.throws, next = 0u]() mutable { return throws.at(next++); };
        const Dash dash = DashFrom(row.x, 100, 1000);
        EXPECT_EQ(dash.toRight, row.targetX > 0);
        EXPECT_EQ(dash.targetX, row.targetX);
        EXPECT_DOUBLE_EQ(dash.seconds, row.seconds);
    }
    app.loop.dice = [] { return 0.5; };
}

TEST(Chicks, AChildShoosAllTenAndComesBackToTheCards) {
    RealApp app("katkoot", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const auto isInReach = [&app] {
        const DisplayPtr chick = app.shown("sos1_");
        return chick && chick->y() > 100;
    };
    for (int shooed = 0; shooed < 10; ++shooed) {
        ASSERT_TRUE(app.waitFor(isInReach)) << shooed;
        app.play({"tap sos1_", "wait sos2_ 0.1"});
    }
    EXPECT_FALSE(app.shown("sos1_"));
    EXPECT_TRUE(app.comesBackToGames(8));
    EXPECT_EQ(app.events("activity_"), 0);
}

// In an even run one comes every 1.2 s from 0.3 s on, and falls for 5.4 s at x = 284.
TEST(Chicks, LeftAloneItIsOverAsTheLastFallsOut) {
    EvenRun app("katkoot");
    app.playUntil(17);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 16.5, 0.06);
}

TEST(Chicks, ATappedChickTurnsToItsWayAndIsDoneOnlyAtItsEnd) {
    EvenRun app("katkoot");
    app.playUntil(15.4);  // only the tenth is in sight
    app.play({"tap 384 1240"});
    const double tapped = app.now();
    const DisplayPtr flying = app.shown("sos2_");
    ASSERT_TRUE(flying);
    EXPECT_LT(flying->scaleX(), 0);
    EXPECT_NEAR(flying->bounds().x, 284, 10);
    EXPECT_NEAR(flying->bounds().y, 1147, 40);
    EXPECT_EQ(app.sounding("cheep"), 1);
    app.playUntil(21);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - tapped, 5.0 * 634 / 768, 0.06);
}

TEST(Chicks, EachVisitDrawsItsMusicianWhoPlaysAloneAlsoAfterTheAppWasAway) {
    const struct {
        double dice;
        std::string frames, tune;
    } VISITS[] = {{0.49, "sos_m2_", "sako_"}, {0.5, "sos_m1_", "guitar_"}};
    EvenRun app("katkoot", {.device = {.manufacturer = "linux", .stageWidth = 1080, .stageHeight = 2340}});
    app.leave();
    for (const auto& visit : VISITS) {
        app.loop.dice = [dice = visit.dice] { return dice; };
        app.open("katkoot");
        ASSERT_TRUE(app.shown(visit.frames));
        const Rect musician = app.shown(visit.frames)->bounds();
        EXPECT_NEAR(musician.centre().x, 540, 0.01);
        EXPECT_NEAR(musician.y + musician.height, 1144 * 2340 / 1280.0, 0.01);
        EXPECT_EQ(app.sounding(visit.tune), 1);

        app.loop.dice = [] { return 0.9; };
        app.play({"leave", "return", "rounds 1"});
        EXPECT_EQ(app.sounding(visit.tune), 1);
        EXPECT_EQ(app.sounding(visit.tune + "2"), 1);
        EXPECT_EQ(app.sounding("volume 0%"), 1);  // the app's own music

        app.play({"tap back_button", "seconds 1", "leave", "return", "rounds 1"});
        EXPECT_EQ(app.sounding(visit.tune), 0) << "behind the exit question";
        app.play({"tap cancel", "rounds 2"});
        EXPECT_EQ(app.sounding(visit.tune), 1);

        app.leave();
        EXPECT_EQ(app.sounding(visit.tune), 0);
        EXPECT_EQ(app.sounding("volume 0%"), 0);
    }
}

}  // namespace
}  // namespace game::chicks
