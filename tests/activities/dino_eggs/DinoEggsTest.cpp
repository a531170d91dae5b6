#include <gtest/gtest.h>

#include "activities/dino_eggs/Flight.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/GuideTask.h"

namespace game::dino_eggs {
namespace {

using support::EvenRun;
using support::RealApp;

TEST(DinoEggs, ABabyFliesTowardsTheFartherSideUntilItIsPastTheSideAndTheTop) {
    const struct {
        Point egg;
        bool toRight;
        Point target;
        double seconds;
    } CASES[] = {
        {{100, 100}, true, {800, -450}, 7},
        {{100.5, 600}, true, {1300.5, -200}, 6.99},
        {{500, 100}, false, {-200, -350}, 7},
        {{300, 600}, false, {-1100, -200}, 5},  // the middle counts as the right half
    };
    for (const auto& [egg, toRight, target, seconds] : CASES) {
        const Flight flight = FlightFrom({egg.x, egg.y, 200, 200}, 200, 800);
        EXPECT_EQ(flight.toRight, toRight) << egg.x;
        EXPECT_EQ(flight.target, target) << egg.x;
        EXPECT_DOUBLE_EQ(flight.seconds, seconds) << egg.x;
    }
}

void HatchAll(RealApp& app) {
    const auto isInReach = [&app] {
        const DisplayPtr egg = app.shown("egg_down");
        return egg && egg->y() > 0;
    };
    for (int hatched = 0; hatched < 10; ++hatched) {
        ASSERT_TRUE(app.waitFor(isInReach)) << hatched;
        app.play({"tap egg_down", "wait dino 0.3"});
    }
}

TEST(DinoEggs, AChildHatchesAllTenAndComesBackToTheCards) {
    RealApp app("dino_eggs",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    HatchAll(app);
    EXPECT_TRUE(app.comesBackToGames(12));
    EXPECT_EQ(app.events("activity_start"), 1);
    EXPECT_EQ(app.events("activity_exit"), 0);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(DinoEggs, TheGuideLeadsToItAndPraisesARunButNotOneThatWasLeft) {
    RealApp app("", {.change = support::OnlyGuideTask("dino_eggs")});
    support::FollowGuide(app, "task_eggs");
    app.leave();
    EXPECT_FALSE(support::IsPraised(app));

    support::FollowGuide(app, "task_eggs");
    HatchAll(app);
    EXPECT_TRUE(support::IsPraised(app));
}

// In an even run one comes every 2 s from 0.3 s on, and falls for 3.6 s.
TEST(DinoEggs, LeftAloneTheyBreakAndItIsOverHalfASecondAfterTheLast) {
    EvenRun app("dino_eggs");
    app.playUntil(4);
    EXPECT_EQ(app.shown("egg_broken_")->bounds(), (Rect{184, 952, 400, 400}));
    EXPECT_EQ(app.sounding("plop"), 1);
    app.playUntil(23);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 22.4, 0.06);
    EXPECT_FALSE(app.shown("egg_broken_"));
}

TEST(DinoEggs, AnEggBreaksAboveTheBanner) {
    RealApp app("dino_eggs");
    app.play({"wait egg_broken_"});
    const unsigned banner = GameInfo::gloablGameInfo().bannerHeight();
    ASSERT_GT(banner, 0u);
    EXPECT_NEAR(app.shown("egg_broken_")->bounds().centre().y, 1280 - banner - 128, 0.01);
}

TEST(DinoEggs, TheEndWaitsForEveryFlightButTheLast) {
    EvenRun app("dino_eggs");
    app.playUntil(20.5);  // nine have landed
    app.play({"tap egg_down"});
    double tapped = app.now();
    app.play({"seconds 1"});
    EXPECT_TRUE(app.shown("dino"));
    app.play({"seconds 6"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - tapped, 0.75, 0.06);

    app.replay();
    app.playUntil(18);  // eight have landed, and the tenth will before this baby has flown for 5 s
    app.play({"tap egg_down"});
    tapped = app.now();
    app.play({"seconds 7"});
    ASSERT_EQ(app.over.size(), 2u);
    EXPECT_NEAR(app.over[1] - tapped, 5.75, 0.06);
}

TEST(DinoEggs, TheBabyComesOutAlsoWhenOneSlowRoundTakesTheWholeHatching) {
    EvenRun app("dino_eggs");
    app.playUntil(2);
    app.play({"tap egg_down"});
    app.loop.round(1);
    EXPECT_FALSE(app.shown("egg_animation_"));
    EXPECT_TRUE(app.shown("dino"));
    app.playUntil(23);
    EXPECT_EQ(app.over.size(), 1u);
}

TEST(DinoEggs, ComingBackWhileTheEndIsPendingEndsAtOnce) {
    EvenRun app("dino_eggs");
    app.playUntil(21.7);
    app.play({"leave", "return", "rounds 1"});
    EXPECT_TRUE(app.over.empty());
    app.playUntil(22);
    app.play({"leave", "return", "rounds 1"});
    EXPECT_EQ(app.over.size(), 1u);
}

TEST(DinoEggs, TheLastEggFulfilsTheGuidesTask) {
    RealApp app("", {.change = support::OnlyGuideTask("dino_eggs")});
    support::FollowGuide(app, "task_eggs");
    EXPECT_TRUE(support::IsPraised(app));
}

TEST(DinoEggs, NeedsNoScenery) {
    RealApp app("dino_eggs", {.changeEntry = [](const Xml& entry) { entry.child("scenery").remove(); }});
    app.play({"wait egg_down"});
    EXPECT_FALSE(app.shown("mother"));
}

}  // namespace
}  // namespace game::dino_eggs
