#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game::dino_stones {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr char WALKING[] = "densor_down_happy_", SITTING[] = "densor_down_sad_";

// The lowest one that a finger can reach, or none.
DisplayPtr StoneInReach(RealApp& app) {
    const DisplayPtr dino = app.shown(WALKING);
    DisplayPtr lowest;
    if (!dino) return lowest;
    for (const DisplayPtr& child : dino->parent()->children()) {
        const bool isStone = child->name.starts_with("stone") && child->touchable;
        if (isStone && child->y() > 200 && (!lowest || child->y() > lowest->y())) lowest = child;
    }
    return lowest;
}

void Press(RealApp& app, const DisplayObject& stone) {
    const Point at = stone.bounds().centre();
    app.play({"press " + std::to_string(at.x) + " " + std::to_string(at.y)});
}

void TapStones(RealApp& app, int count) {
    for (int tapped = 0; tapped < count; ++tapped) {
        ASSERT_TRUE(app.waitFor([&app] { return StoneInReach(app) != nullptr; }, 5)) << tapped;
        Press(app, *StoneInReach(app));
        app.play({"lift"});
    }
}

// In an even run there are 15, all of the second kind, and each falls for 4.05 s.
void ExpectFirstStoneAt(EvenRun& app, double second) {
    app.replay();
    app.playUntil(second - 0.025);
    EXPECT_FALSE(app.shown("stone2"));
    app.playUntil(second + 0.02);
    EXPECT_TRUE(app.shown("stone2"));
}

TEST(DinoStones, AChildCrumblesThemAllAndComesBackToTheCards) {
    RealApp app("dino_stone",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    while (app.waitFor([&app] { return StoneInReach(app) != nullptr; }, 2.5)) TapStones(app, 1);
    EXPECT_TRUE(app.shown(WALKING));
    EXPECT_TRUE(app.comesBackToGames(1.5));
}

TEST(DinoStones, AWinEndsAfterTheFireworksAndTheNextRunIsQuicker) {
    EvenRun app("dino_stone");
    ExpectFirstStoneAt(app, 0.63);
    app.playUntil(1.5);
    EXPECT_NEAR(app.shown(WALKING)->x(), 518, 3);
    EXPECT_EQ(app.shown(WALKING)->y(), 925);
    TapStones(app, 15);
    const double won = app.now();
    app.play({"seconds 1"});
    EXPECT_EQ(app.sounding("win"), 1);
    app.play({"seconds 3"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - won, 3.5, 0.06);
    ExpectFirstStoneAt(app, 0.585);
}

TEST(DinoStones, AHitCrumblesAllAndTheNextRunIsSlower) {
    EvenRun app("dino_stone");
    ASSERT_TRUE(app.waitFor([&app] { return app.shown(SITTING) != nullptr; }));
    const double hit = app.now();
    EXPECT_FALSE(app.shown(WALKING));
    EXPECT_TRUE(app.shown("stone1_"));
    EXPECT_EQ(app.sounding("crumble"), 1) << "more at once would be a bang";
    app.play({"seconds 1.1"});
    EXPECT_FALSE(app.shown("stone2"));
    EXPECT_EQ(app.sounding("fail"), 1);
    app.play({"seconds 3.5"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - hit, 4, 0.12);
    ExpectFirstStoneAt(app, 0.675);

    ASSERT_TRUE(app.waitFor([&app] { return app.shown(SITTING) != nullptr; }));
    app.play({"seconds 1.1"});
    EXPECT_EQ(app.sounding("fail"), 1);
    app.game<AnimationInterface>().StopAnimation();
    EXPECT_EQ(app.sounding("fail"), 0);
}

TEST(DinoStones, OnlyTheMiddleOfAStoneHitsAndAFingerLiftedThenWinsNothing) {
    EvenRun app("dino_stone");
    TapStones(app, 14);
    ASSERT_TRUE(app.waitFor([&app] { return StoneInReach(app) != nullptr; }));
    const DisplayPtr stone = StoneInReach(app), dino = app.shown(WALKING);
    Press(app, *stone);
    double depth = 0;
    for (int round = 0; round < 300 && !app.shown(SITTING); ++round) {
        dino->setPivotX(dino->pivotX() +
                        (dino->bounds().centre().x - stone->bounds().centre().x) / dino->scale());
        depth = (stone->bounds().bottom() - dino->y()) / stone->height();
        app.play({"rounds 1"});
    }
    ASSERT_TRUE(app.shown(SITTING));
    EXPECT_GT(depth, 0.1);
    EXPECT_LE(depth, 0.25);

    const double hit = app.now();
    app.play({"lift", "seconds 1"});
    EXPECT_EQ(app.sounding("win"), 0);
    app.play({"seconds 4"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - hit, 4, 0.06);
}

}  // namespace
}  // namespace game::dino_stones
