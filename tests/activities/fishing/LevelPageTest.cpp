#include "activities/fishing/LevelPage.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "activities/fishing/NewFisherInfo.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "tests/activities/fishing/Cove.h"

namespace game::fishing {
namespace {

double Distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }
unsigned Coins() { return CoinsCounterState::Instance()->Value(); }

TEST(FishingLine, TheHookLandsOnTheTapInItsTimeAndComesHomeBeforeTheNextCast) {
    for (const Point stage : {Point{768, 1280}, Point{1080, 2340}}) {
        Cove cove(1, {.manufacturer = "linux", .stageWidth = stage.x, .stageHeight = stage.y});
        const Point tip = cove.shown("wire")->toGlobal({0, 0});
        const double speed = std::hypot(stage.x, stage.y) / 1.5;
        for (const Point tap :
             {Point{2, stage.y - 2}, {stage.x - 2, 0.53 * stage.y}, {tip.x, 0.8 * stage.y}}) {
            cove.Empty();
            cove.player.tap(tap);
            const double began = cove.loop.milliseconds();
            cove.player.tap(Point{stage.x / 2, 0.6 * stage.y});
            ASSERT_TRUE(cove.waitFor([&] { return Distance(cove.Hook(), tap) < 1; }, 2))
                << tap.x << " " << tap.y;
            EXPECT_NEAR((cove.loop.milliseconds() - began) / 1000, Distance(tip, tap) / speed, 0.15);
            cove.player.seconds(Distance(tip, tap) / speed + 0.2);
            EXPECT_NEAR(cove.Hook().x, tip.x, 20);
        }
        cove.player.tap(Point{stage.x / 2, 0.51 * stage.y});
        cove.player.seconds(0.3);
        EXPECT_LT(cove.Hook().y, 0.4 * stage.y) << "the air takes no taps";
    }
}

TEST(FishingLine, OfTwoFishTheOlderBitesAlsoOnTheWayBackAndCountsOnce) {
    Cove cove(1);
    cove.Empty();
    cove.play({"press 700 1270 1", "seconds 3", "tap 440 1200", "seconds .9"});  // beside a resting palm
    const FishPtr older = cove.Put(3, {440, 800}), younger = cove.Put(1, {440, 800});
    ASSERT_TRUE(cove.waitFor([&] { return DigitsOf(cove, "score") != "000"; }, 2));
    EXPECT_EQ(DigitsOf(cove, "score"), "010");
    EXPECT_TRUE(cove.shown("plus_10"));
    EXPECT_TRUE(younger->isInWater);

    cove.Hold(*younger, {-500, 0});
    EXPECT_FALSE(cove.pool.Hook(older->dbs->bounds())) << "while it flies";
    cove.player.seconds(1.25);
    EXPECT_TRUE(older->isInWater);
    EXPECT_NEAR(older->dbs->x(), older->swimsRight ? -older->width : 768, 15);
    EXPECT_EQ(older->dbs->scaleY(), 1);
    EXPECT_EQ(older->dbs->rotation(), 0);
}

TEST(FishingPool, FishEnterFromBothSidesInTurnAndOnlyFloorFishKeepTheirDepth) {
    Cove cove(7);
    const std::vector<FishPtr> fishes = cove.pool.fishes();
    ASSERT_EQ(fishes.size(), 9u);
    std::set<std::pair<bool, double>> lanes;
    std::vector<double> depths;
    for (std::size_t i = 0; i < fishes.size(); ++i) {
        const Fish& fish = *fishes[i];
        EXPECT_EQ(fish.dbs->x(), i % 2 ? -fish.width : 768) << i;
        EXPECT_EQ(fish.dbs->scaleX(), i % 2 ? -1 : 1) << i;
        depths.push_back(fish.dbs->y());
        if (fish.isOnGround()) continue;
        EXPECT_NEAR(std::remainder(fish.dbs->y(), 64), 0, 1e-6);
        EXPECT_TRUE(lanes.emplace(fish.swimsRight, fish.dbs->y()).second);
    }
    EXPECT_EQ(lanes.size(), 8u);
    cove.player.seconds(20);
    for (std::size_t i = 0; i < fishes.size(); ++i)
        EXPECT_EQ(fishes[i]->dbs->y() == depths[i], fishes[i]->isOnGround());
}

TEST(FishingLevel, BadFishCostPointsTreasuresPayCoinsAndStarsAreStoredAtOnce) {
    Cove cove(1);
    cove.Land(10);
    EXPECT_EQ(DigitsOf(cove, "score"), "000");
    EXPECT_TRUE(cove.shown("minus_5"));

    const unsigned before = Coins();
    cove.Land(19);
    for (int stars = 1; stars <= 4; ++stars) {
        cove.Land(27);
        EXPECT_EQ(NewFisherInfo::GetRank(1), std::min(stars, 3));
        cove.player.seconds(1.1);
    }
    EXPECT_EQ(Coins(), before + 2);
    EXPECT_EQ(DigitsOf(cove, "score"), "000");
    const std::size_t spawned = cove.pool.fishes().size();
    cove.WaitUntilLeft(16);
    EXPECT_EQ(cove.pool.fishes().size(), spawned) << "no star fish after the third star";
}

TEST(FishingLevel, AGoalCountsBeyondItsNeedAndAWinAtTheLastMomentHasNoTimeOut) {
    Cove cove(2);
    for (const int kind : {1, 1, 1, 4, 2, 2}) cove.Land(kind);
    EXPECT_EQ(DigitsOf(cove, "caught_1"), "2");
    EXPECT_EQ(DigitsOf(cove, "caught_2"), "2");
    cove.WaitUntilLeft(1.5);
    const unsigned before = Coins();
    cove.Land(2);
    EXPECT_EQ(NewFisherInfo::GetOpenedLevels().back(), "3_0");
    cove.player.seconds(1.9);
    EXPECT_EQ(cove.events("fisher_passed_level"), 0);
    cove.player.seconds(0.2);
    EXPECT_EQ(cove.events("fisher_passed_level"), 1);
    EXPECT_EQ(cove.events("fisher_exit_level"), 0);
    EXPECT_EQ(DigitsOf(cove, "totalFish1"), "3");
    EXPECT_EQ(DigitsOf(cove, "totalFish2"), "3");
    EXPECT_EQ(DigitsOf(cove, "totalTime"), "49");
    EXPECT_EQ(DigitsOf(cove, "totalCoinsPerLevel"), std::to_string(Coins() - before));

    const bool isSmall = bool(cove.shown("feedback_plus_1"));
    const unsigned paid = Coins();
    cove.play({"seconds 1", isSmall ? "tap feedback_plus_1" : "tap feedback_plus_2", "rounds 2", "ads reward",
               "ads close", "seconds 4"});
    EXPECT_EQ(Coins() - paid, isSmall ? 10u : 20u);
    EXPECT_EQ(cove.won, 1);
}

TEST(FishingTimeOut, OnlyAWholeVideoGivesMoreTime) {
    Cove cove(1);
    cove.play({"seconds 51", "tap tryAgain", "rounds 2", "ads close", "seconds 2"});
    EXPECT_FALSE(cove.shown("tryAgain"));
    cove.play({"tap cancel", "seconds 1"});
    EXPECT_EQ(cove.events("fisher_exit_level"), 2);

    cove.play({"tap tryAgain", "rounds 2", "ads reward", "ads close", "seconds 1"});
    EXPECT_FALSE(cove.shown("tryAgain"));
    EXPECT_NEAR(TimeLeft(cove), 19.3, 0.3);

    cove.play({"seconds 21", "tap exit"});
    EXPECT_EQ(cove.left, 1);
}

TEST(FishingTimeOut, WithoutAVideoTheLevelGoesOnWithoutAClock) {
    Cove cove(1);
    cove.play({"seconds 51", "tap tryAgain", "rounds 2", "ads reward", "ads close", "ads none", "seconds 21",
               "tap tryAgain", "seconds 5"});
    EXPECT_FALSE(cove.shown("tryAgain"));
    cove.Land(7);
    cove.Land(7);
    cove.play({"wait totalTime"});
    EXPECT_EQ(DigitsOf(cove, "totalTime"), "70") << "with those that the video gave";
}

TEST(FishingTimeOut, ADesktopGetsItsTimeAtOnceAndACatchUnderWayStillWins) {
    Cove cove(1, {.manufacturer = "linux"});
    cove.Land(7);
    cove.WaitUntilLeft(-1);
    cove.play({"tap tryAgain", "seconds 1"});
    EXPECT_NEAR(TimeLeft(cove), 19.3, 0.3);

    cove.WaitUntilLeft(0.3);
    cove.Empty();
    cove.Put(7, {440, 1100});
    cove.play({"tap 440 1100", "wait tryAgain", "wait totalPoints"});
    EXPECT_FALSE(cove.shown("tryAgain"));
}

}  // namespace
}  // namespace game::fishing
