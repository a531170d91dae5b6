#include <gtest/gtest.h>

#include "activities/fruit/Cut.h"
#include "tests/activities/common/EvenRun.h"

namespace game::fruit {
namespace {

using support::EvenRun;
using support::RealApp;

std::string At(double x, double y, char between = ' ') {
    return std::to_string(x) + between + std::to_string(y);
}

TEST(Fruit, IsCutWhenTheStepsOverItAddUpToMoreThanSevenTenthsOfItsWidth) {
    constexpr Rect BANANA = {100, 0, 96, 168};
    struct Step {
        double from, to;
        int finger = 1;
        double drop = 0;
    };
    const struct {
        const char* what;
        std::vector<Step> steps;
        bool cuts;
        int lifted = 0;  // after its first step
    } CASES[] = {
        {"a tap", {{150, 150}}, false},
        {"67", {{110, 140}, {140, 177}}, false},
        {"68", {{110, 140}, {140, 178}}, true},
        {"to and fro", {{110, 150}, {150, 110}}, true},
        {"two fingers", {{110, 150}, {110, 150, 2}}, true},
        {"lifted between", {{110, 150}, {110, 150, 2}}, false, 1},
        {"another lifted between", {{110, 150}, {150, 190}}, true, 2},
        {"a step out of it", {{110, 150}, {150, 400}}, true},
        {"a step beyond it", {{110, 150}, {196, 400}}, false},
        {"one over it", {{50, 250}}, true},
        {"and back", {{250, 50}}, true},
        {"one that falls past it", {{50, 250, 1, 400}}, false},
    };
    for (const auto& [what, steps, cuts, lifted] : CASES) {
        Cut cut;
        bool isCut = false;
        for (const Step& step : steps) {
            Touch touch;
            touch.id = step.finger;
            touch.phase = Touch::moved;
            touch.previous = {step.from, 80};
            touch.global = {step.to, 80 + step.drop};
            isCut |= cut.Step(touch, BANANA);
            if (&step == &steps.front()) cut.Forget(lifted);
        }
        EXPECT_EQ(isCut, cuts) << what;
    }
}

TEST(Fruit, AChildSlicesAllFifteenAndComesBackToTheCards) {
    RealApp app("fruits_ninja",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const auto isInReach = [&app] {
        const DisplayPtr fruit = app.shown("fruit");
        return fruit && fruit->y() > 200;
    };
    int swipes = 0;  // one may slice two
    for (; app.waitFor(isInReach, 5); ++swipes) {
        const DisplayPtr fruit = app.shown("fruit");
        const Rect whole = fruit->bounds();
        const double y = whole.bottom() - 20;
        app.play({"drag " + At(whole.x + 1, y, ',') + " " + At(whole.right() - 1, y, ',') + " 0.1"});
        ASSERT_FALSE(fruit->parent()) << swipes;
    }
    EXPECT_GE(swipes, 12);
    EXPECT_TRUE(app.comesBackToGames(1));
    EXPECT_EQ(app.events("activity_start"), 1);
    EXPECT_EQ(app.events("activity_exit"), 0);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

// In an even run bunches of grapes come 2.2 s apart and fall for 5.4 s. Opening the card was the first run.
TEST(Fruit, TheHandShowsOnTheFirstTwoRunsAndTheFirstFruitWaitsForIt) {
    EvenRun app("fruits_ninja");
    EXPECT_EQ(app.shown("hand_")->bounds(), (Rect{234, 60, 300, 300}));
    app.playUntil(6.1);
    EXPECT_FALSE(app.shown("hand_"));
    app.playUntil(38);
    app.replay();
    EXPECT_FALSE(app.shown("hand_"));
    app.playUntil(38);
    ASSERT_EQ(app.over.size(), 2u);
    EXPECT_NEAR(app.over[0], 37.2, 0.06);
    EXPECT_NEAR(app.over[1], 36.5, 0.06);
}

TEST(Fruit, LiftingForgetsButTwoFingersSliceAndTheEndWaitsForTheHalves) {
    EvenRun app("fruits_ninja");
    app.playUntil(35.2);  // the last is alone; 92.4 units slice it
    const DisplayPtr grapes = app.shown("fruit");
    const auto stroke = [&](const std::string& finger) {
        const Point middle = grapes->bounds().centre();
        app.play({"press " + At(middle.x - 30, middle.y) + finger, "rounds 1",
                  "move " + At(middle.x + 30, middle.y) + finger, "rounds 1"});
    };
    stroke(" 0");
    app.play({"lift 0", "rounds 1"});
    stroke(" 0");
    EXPECT_TRUE(app.shown("fruit"));
    stroke(" 1");
    const double sliced = app.now();
    EXPECT_FALSE(app.shown("fruit"));
    EXPECT_NEAR(app.shown("Grape_")->bounds().centre().y, grapes->y() + 96, 0.01);
    EXPECT_EQ(app.sounding("swish"), 1);
    app.playUntil(38);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - sliced, 0.6, 0.06);
}

TEST(Fruit, AllMayComeAtOnceAndOneSwipeSlicesThemAll) {
    EvenRun app("fruits_ninja");
    app.loop.dice = [] { return 0.05; };
    app.replay();
    app.playUntil(2);
    const double y = app.shown("fruit")->bounds().bottom();
    app.play({"drag " + At(20, y, ',') + " " + At(140, y, ',') + " 0.2", "seconds 0.7"});
    EXPECT_EQ(app.over.size(), 1u);
}

TEST(Fruit, IsNotCutBehindTheExitQuestion) {
    EvenRun app("fruits_ninja");
    app.play({"wait fruit", "seconds 2", "tap back_button", "wait ok", "seconds 1"});
    const Point middle = app.shown("fruit")->bounds().centre();
    app.play(
        {"drag " + At(middle.x - 200, middle.y, ',') + " " + At(middle.x + 200, middle.y, ',') + " 0.4"});
    EXPECT_EQ(app.sounding("swish"), 0);
}

TEST(Fruit, AWideStageHasItsOwnBackground) {
    RealApp app("fruits_ninja",
                {.device = {.manufacturer = "linux", .stageWidth = 1280, .stageHeight = 768}});
    EXPECT_TRUE(app.shown("back_landscape"));
}

}  // namespace
}  // namespace game::fruit
