#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game::turtle_eggs {
namespace {

using support::EvenRun;
using support::RealApp;

enum Frame { WHOLE, TAPPED, BROKEN };

ClipPtr Egg(const RealApp& app) { return std::dynamic_pointer_cast<Clip>(app.shown("egg_")); }

/// The middle of the newest egg that can still be tapped, as the player takes it; "" without one.
std::string WholeEgg(const RealApp& app) {
    std::string place;
    if (!Egg(app)) return place;
    for (const DisplayPtr& child : Egg(app)->parent()->children()) {
        if (child->name != "egg_" || !child->touchable) continue;
        const Point middle = child->bounds().centre();
        place = std::to_string(int(middle.x)) + " " + std::to_string(int(middle.y));
    }
    return place;
}

TEST(TurtleEggs, AChildSavesAllTenAndComesBackToTheCards) {
    RealApp app("turtle_eggs",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    for (int saved = 0; saved < 10; ++saved) {
        ASSERT_TRUE(app.waitFor([&app] { return !WholeEgg(app).empty(); })) << saved;
        app.play({"tap " + WholeEgg(app)});
    }
    app.play({"wait running_"});
    EXPECT_TRUE(app.comesBackToGames(16));
    EXPECT_EQ(app.events("activity_"), 0);
}

// In an even run one comes every 2 s from 0.3 s on, and falls for 3.6 s in the middle of the stage.
TEST(TurtleEggs, LeftAloneTheyBreakAndFadeAndItIsOverSoonAfterTheLast) {
    EvenRun app("turtle_eggs");
    app.playUntil(0.35);
    EXPECT_NEAR(Egg(app)->y(), 300, 15);
    app.playUntil(22);
    EXPECT_EQ(Egg(app)->currentFrame(), BROKEN);
    EXPECT_EQ(Egg(app)->y(), 1280 - 275);
    EXPECT_EQ(app.sounding("plop"), 1);
    app.playUntil(22.4);
    EXPECT_NEAR(Egg(app)->alpha(), 0.5, 0.06);
    app.playUntil(24);
    EXPECT_FALSE(Egg(app));
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 23.4, 0.06);
}

TEST(TurtleEggs, ATappedEggFallsOnAndIsDoneWhenItsBabyHasLeft) {
    EvenRun app("turtle_eggs");
    app.playUntil(21.1);  // only the tenth is left
    app.play({"tap egg_", "tap 384 1100"});
    EXPECT_EQ(Egg(app)->currentFrame(), TAPPED);
    EXPECT_EQ(app.sounding("pluck"), 1);
    EXPECT_FALSE(app.shown("running_"));
    app.playUntil(24.4);  // half of its 5 s
    EXPECT_FALSE(Egg(app));
    EXPECT_NEAR(app.shown("running_")->x(), (307.5 + 768 + 153) / 2, 8);
    app.playUntil(29);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 21.9 + 5 + 1.5, 0.08);
}

TEST(TurtleEggs, AFingerThatLiftsFromABrokenEggDoesNotMendIt) {
    EvenRun app("turtle_eggs");
    app.playUntil(21.7);
    app.play({"press 384 1150", "seconds 0.3", "lift"});
    EXPECT_EQ(Egg(app)->currentFrame(), BROKEN);
    EXPECT_EQ(app.sounding("pluck"), 0);
}

TEST(TurtleEggs, BabiesShareOnePatterUntilTheLastHasLeftAlsoAfterARunWasCutShort) {
    EvenRun app("turtle_eggs");
    app.playUntil(1);
    app.play({"tap egg_", "seconds 4"});
    EXPECT_EQ(app.sounding("patter"), 1);
    app.replay();
    EXPECT_EQ(app.sounding("patter"), 0);

    for (const double second : {1, 3}) {  // they run from 3.9 s to 8.9 s, and 2 s later
        app.playUntil(second);
        app.play({"tap " + WholeEgg(app)});
    }
    for (const auto& [second, patters] : {std::pair{3.7, 0}, {7.0, 1}, {10.0, 1}, {11.1, 0}}) {
        app.playUntil(second);
        EXPECT_EQ(app.sounding("patter"), patters) << second;
    }
}

}  // namespace
}  // namespace game::turtle_eggs
