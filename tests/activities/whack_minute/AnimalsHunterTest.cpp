#include "activities/whack_minute/AnimalsHunter.h"

#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"
#include "tests/support/Folder.h"

namespace game::whack_minute {
namespace {

using support::EvenRun;
using support::RealApp;

AppSetting& Setting() { return GameInfo::gloablGameInfo().setting(); }

Point FaceOf(const DisplayPtr& figure) {
    return figure->toGlobal({figure->ownBounds().width / 2, figure->ownBounds().height / 2});
}

int Holes(const RealApp& app) {
    const auto& all = std::static_pointer_cast<Container>(app.shown("hunt_animals"))->children();
    const auto isPart = [](const DisplayPtr& one) { return one->name.starts_with("tub"); };
    return static_cast<int>(std::ranges::count_if(all, isPart) / 2);
}

/// Even dice bring nothing but bombs, which rise for 2 s. These bring hamsters that rise for 1.375 s.
void PlayHamsters(EvenRun& app) {
    app.loop.dice = [] { return 0.01; };
    app.replay();
}

TEST(WhackMinute, TheHitRectangleShrinksAsTheFigureSinks) {
    const Rect raised{10, 100, 150, 200};
    EXPECT_EQ(HitRectangle(raised, 0), raised);
    EXPECT_NEAR(HitRectangle(raised, 57).y, 174, 1e-9);
    EXPECT_NEAR(HitRectangle(raised, 57).height, 119, 1e-9);
    EXPECT_FALSE(HitRectangle(raised, 140).empty());
    EXPECT_TRUE(HitRectangle(raised, 142).empty());
}

TEST(WhackMinute, FastOnesCountDoubleUntilAllAreFast) {
    Loop loop({});
    loop.dice = [] { return 0.99; };
    Difficulty difficulty;
    for (int minute = 1; minute <= 11; ++minute) {
        EXPECT_EQ(difficulty.DrawAppearance().score, 20) << minute;
        difficulty.Grow(12);
    }
    EXPECT_EQ(difficulty.DrawAppearance().score, 10);
    EXPECT_DOUBLE_EQ(difficulty.DrawAppearance().seconds, 0.8);
    EXPECT_EQ(difficulty.currentHoles, 12);
}

TEST(WhackMinute, AChildBopsForAMinuteAndFindsItsRecordAndOneMoreTubNextTime) {
    RealApp app("hunt_animals",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    EXPECT_EQ(Holes(app), 8);
    int hits = 0;
    const auto isUp = [&app] {
        const DisplayPtr hamster = app.shown("hamster");
        return tools::WayFinder::IsAtGames() || (hamster && hamster->y() < 30);
    };
    while (app.waitFor(isUp) && !tools::WayFinder::IsAtGames()) {
        app.player.tap(FaceOf(app.shown("hamster")));
        app.play({"seconds 3"});
        ++hits;
    }
    ASSERT_TRUE(tools::WayFinder::IsAtGames());
    const auto best = Setting().appSettingObject().get("best_score").toWhole();
    EXPECT_GE(hits, 5);
    EXPECT_GE(best, 10 * (hits - 1));

    app.open("hunt_animals");
    EXPECT_TRUE(app.shown("best_score_" + std::to_string(best)));
    EXPECT_TRUE(app.shown("your_score_0"));
    EXPECT_EQ(Holes(app), 9);
    EXPECT_DOUBLE_EQ(app.game<AnimalsHunter>().difficulty().animalMoveMaxDelay, 2.25);
}

TEST(WhackMinute, AHitCountsOnceAndTapsRestUntilTheAnimalHasSunk) {
    EvenRun app("hunt_animals");
    PlayHamsters(app);
    app.playUntil(1.2);
    const DisplayPtr first = app.shown("hamster");
    app.player.tap(Point{FaceOf(first).x + 100, FaceOf(first).y});
    EXPECT_FALSE(app.shown("mallet"));
    app.player.press({700, 1000}, 1);  // the heel of the hand lands first
    app.player.tap(FaceOf(first));
    const double tapped = app.now();
    EXPECT_TRUE(app.shown("mallet"));
    EXPECT_TRUE(app.shown("your_score_0"));
    app.playUntil(tapped + 0.7);
    app.player.tap(FaceOf(first));
    app.playUntil(tapped + 2.9);
    EXPECT_TRUE(app.shown("your_score_10"));
    EXPECT_EQ(app.shown("hamster"), first);
    app.playUntil(tapped + 3.1);
    EXPECT_NE(app.shown("hamster"), first);
}

TEST(WhackMinute, TheBombEndsTheRunAfterItsSoundsWithoutARecord) {
    EvenRun app("hunt_animals");
    app.playUntil(2);
    app.player.tap(FaceOf(app.shown("bomb")));
    const double tapped = app.now();
    app.playUntil(tapped + 0.3);
    EXPECT_EQ(app.sounding("bomb.mp3"), 1);
    app.playUntil(tapped + 1.15);
    EXPECT_EQ(app.sounding("fail.mp3"), 0);
    app.playUntil(tapped + 1.35);
    EXPECT_EQ(app.sounding("fail.mp3"), 1);
    EXPECT_TRUE(app.over.empty());
    app.play({"leave", "return", "rounds 4"});
    EXPECT_EQ(app.over.size(), 1u);
    EXPECT_FALSE(Setting().appSettingObject().has("best_score"));
    EXPECT_EQ(app.game<AnimalsHunter>().difficulty().currentHoles, 8);
}

TEST(WhackMinute, TheMinuteStandsBehindTheQuestionAndASilentOneEndsThreeSecondsLate) {
    EvenRun app("hunt_animals");
    Setting().SwitchSoundState();
    app.play({"seconds 1", "tap back_button", "wait cancel"});
    const double asked = app.now(), y = app.shown("bomb")->y();
    app.play({"seconds 5"});
    EXPECT_EQ(app.shown("bomb")->y(), y);
    app.play({"tap cancel"});
    const double stood = app.now() - asked;
    app.playUntil(64 + stood);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - stood, 63, 0.6);
    EXPECT_TRUE(Setting().appSettingObject().has("best_score"));  // 0 against 0
}

TEST(WhackMinute, ARecordIsOnTheDiskAtOnceAndALowerScoreLeavesIt) {
    const support::TemporaryFolder storage;
    EvenRun app("hunt_animals", {.device = {.manufacturer = "linux", .storage = storage.path}});
    const auto onDisk = [&storage] {
        const support::TemporaryFolder killed(storage.path);
        return Stores(killed.path / "stores.db").named("AppSetting").get("best_score").toWhole();
    };
    PlayHamsters(app);
    app.playUntil(1.2);
    app.player.tap(FaceOf(app.shown("hamster")));
    app.playUntil(59.85);
    const DisplayPtr last = app.shown("hamster");  // half of it is out
    app.player.tap(last->toGlobal({last->ownBounds().width / 2, last->ownBounds().height / 4}));
    EXPECT_TRUE(app.shown("mallet")) << "it comes down after the minute";
    app.playUntil(60.1);
    EXPECT_EQ(onDisk(), 20);
    EXPECT_EQ(app.sounding("magical_game_win"), 1);

    app.replay();
    app.playUntil(60.1);
    EXPECT_EQ(onDisk(), 20);
    EXPECT_TRUE(app.shown("best_score_20"));
}

TEST(WhackMinute, FewPlacesGiveFewHoles) {
    RealApp app("hunt_animals", {.changeEntry = [](const Xml& entry) {
                    const std::vector<Xml> places = entry.child("holes_matrix").children();
                    for (std::size_t i = 3; i < places.size(); ++i) places[i].remove();
                }});
    EXPECT_EQ(Holes(app), 3);
}

}  // namespace
}  // namespace game::whack_minute
