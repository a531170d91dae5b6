#include <gtest/gtest.h>

#include "activities/witch/WitchActivity.h"
#include "tests/activities/common/EvenRun.h"

namespace game::witch {
namespace {

using support::EvenRun;
using support::RealApp;

Container& Layer(RealApp& app, std::string_view name) { return static_cast<Container&>(*app.shown(name)); }

void Catch(RealApp& app) { app.play({"seconds 0.35", "tap peeking_witch"}); }

void Miss(RealApp& app) {
    app.play({"seconds 0.5"});
    const auto& windows = Layer(app, "windows").children();
    const DisplayPtr empty =
        *std::ranges::find_if(windows, [](const DisplayPtr& window) { return window->touchable; });
    app.player.tap(empty->boundsIn(app.loop.stage()).centre());
}

TEST(Witch, GetsQuickerWithEveryWinAndSlowerWithEveryLoss) {
    Difficulty difficulty;
    for (int game = 0; game < 12; ++game) difficulty.Won();
    EXPECT_EQ(difficulty.level, 5u);
    EXPECT_EQ(difficulty.neededHits, 15u);
    EXPECT_NEAR(difficulty.seconds, 0.65536, 1e-9);
    for (int game = 0; game < 12; ++game) difficulty.Lost();
    EXPECT_EQ(difficulty.level, 0u);
    EXPECT_EQ(difficulty.neededHits, 15u);
    EXPECT_NEAR(difficulty.seconds, 2.348273369088, 1e-9);
}

TEST(Witch, WindowsShareTheWallAndTouchWhenItIsTooNarrow) {
    EXPECT_EQ(WitchPalace::WindowPlace(2, 1, 769, 170, 200), (Point{548, 440}));
    EXPECT_EQ(WitchPalace::WindowPlace(2, 0, 500, 170, 200), (Point{390, 200}));
}

TEST(Witch, EachLevelOpensItsWindowsAndWallsUpTheOthers) {
    const std::string OPEN[] = {".o.o.o.o.", "o.o.o.o.o", "ooo...ooo", "ooo.o.ooo", "oooo.oooo", "ooooooooo"};
    EvenRun app("witch", {.device = {.manufacturer = "linux"}, .screen = Screen::invisible});
    for (int level = 0; level < 6; ++level) {
        app.replay();
        app.play({"tap lev_" + std::to_string(level + 1), "tap play_act_btn"});
        std::string open(9, '.');
        for (const DisplayPtr& window : Layer(app, "windows").children())
            open.at(static_cast<int>((window->y() - 200) / 240 * 3 + (window->x() - 50) / 249)) = 'o';
        EXPECT_EQ(open, OPEN[level]);
        EXPECT_EQ(Layer(app, "front").childCount(), 4 + level + 2);  // a frame for each, the wall, and she
        if (level % 2) app.loop.loseGraphics();
        const BitmapPtr wall = pictureOf(*Layer(app, "front").childAt(0));
        for (int window = 0; window < 9; ++window) {
            const int x = 50 + window % 3 * 249, y = 200 + window / 3 * 240;
            EXPECT_EQ(wall->pixel(x + 85, y + 100) >> 24, OPEN[level][window] == 'o' ? 0u : 0xffu);
            EXPECT_EQ(wall->pixel(x + 2, y + 2) >> 24, 0xffu);  // beside the arch
        }
    }
}

TEST(Witch, TheLevelsStandApartInTheirBannerOnATablet) {
    RealApp app("witch", {.device = {.manufacturer = "linux", .stageWidth = 1536, .stageHeight = 2048}});
    const Rect banner = app.shown("levels_banner")->bounds();
    double free = banner.x;
    for (int level = 1; level <= 6; ++level) {
        const Rect place = app.shown("lev_" + std::to_string(level))->bounds();
        EXPECT_GT(place.x, free + 10);
        free = place.right();
    }
    EXPECT_NEAR(banner.right() - free, app.shown("lev_1")->bounds().x - banner.x, 40);
}

TEST(Witch, FliesPastAndBehindThePalaceAndThenMovesEveryTwoSecondsOrAtAHit) {
    EvenRun app("witch");
    app.play({"tap play_act_btn", "seconds 2.6"});
    const DisplayPtr flying = app.shown("start_activity_witch");
    EXPECT_EQ(Layer(app, "front").children().back(), flying);
    app.play({"seconds 2.5"});
    EXPECT_EQ(Layer(app, "front").childAt(0), flying);
    EXPECT_EQ(flying->scaleX(), -1);
    EXPECT_FALSE(app.shown("peeking_witch"));

    app.play({"wait peeking_witch 0.2", "seconds 1.9"});
    const DisplayPtr witch = app.shown("peeking_witch");
    EXPECT_EQ(witch->scale(), 1);
    app.play({"seconds 0.15"});
    EXPECT_LT(witch->scale(), 1);

    app.play({"seconds 1", "tap peeking_witch"});
    EXPECT_LT(witch->scale(), 1);
    EXPECT_DOUBLE_EQ(app.shown("witch_dead")->scaleX(), 0.2);
    app.play({"seconds 1.15"});
    EXPECT_EQ(witch->scale(), 1);
}

TEST(Witch, FiveHitsWinAndThreeMissesLoseTheNextHarderGame) {
    RealApp app("witch", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const Difficulty& difficulty = app.game<WitchActivity>().difficulty();
    app.play({"tap play_act_btn", "wait peeking_witch"});
    for (int hit = 0; hit < 5; ++hit) Catch(app);
    EXPECT_TRUE(app.shown("you_win"));
    EXPECT_FALSE(app.comesBackToGames(4.6));
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_DOUBLE_EQ(difficulty.seconds, 1.6);

    app.open("witch");
    EXPECT_EQ(app.shown("choose_circle")->x(), app.shown("lev_2")->x());
    app.play({"tap play_act_btn", "wait peeking_witch"});
    Miss(app), Miss(app);
    for (int hit = 0; hit < 5; ++hit) Catch(app);
    EXPECT_FALSE(app.shown("you_win") || app.shown("you_loose"));
    Miss(app);
    EXPECT_TRUE(app.shown("you_loose"));
    EXPECT_TRUE(app.comesBackToGames(6));
    EXPECT_EQ(difficulty.level, 0u);
    EXPECT_EQ(app.events("WitchActivity"), 2);
}

TEST(Witch, TheSecondHalfOfADoubleTapIsNoMiss) {
    EvenRun app("witch");
    app.play({"tap play_act_btn", "wait peeking_witch"});
    const auto tapTwice = [&app](const DisplayObject& object) {
        const Point place = object.boundsIn(app.loop.stage()).centre();
        app.play({"seconds 0.5"});
        for (int tap = 0; tap < 2; ++tap) app.player.tap(place), app.play({"rounds 8"});
    };
    for (int hit = 0; hit < 4; ++hit) tapTwice(*app.shown("peeking_witch"));
    EXPECT_FALSE(app.shown("you_loose"));
    EXPECT_DOUBLE_EQ(app.shown("witch_dead")->scaleX(), 0.8);
    for (int miss = 0; miss < 2; ++miss) {
        const auto& windows = Layer(app, "windows").children();
        tapTwice(**std::ranges::find_if(windows, &DisplayObject::touchable));
    }
    EXPECT_FALSE(app.shown("you_loose"));
}

TEST(Witch, WhoFindsHerInTheSameWindowAgainHitsHerAtOnce) {
    EvenRun app("witch");
    app.play({"tap play_act_btn", "wait peeking_witch", "seconds 0.4"});
    const Point window = app.shown("peeking_witch")->boundsIn(app.loop.stage()).centre();
    for (int hit = 0; hit < 5; ++hit) {
        app.player.press(window);
        app.play({"rounds 5", "lift", "rounds 17"});
    }
    EXPECT_TRUE(app.shown("you_win"));
}

TEST(Witch, TheWindComesBackWithTheAppAndEndsWithTheGame) {
    EvenRun app("witch");
    app.play({"leave", "return", "rounds 2"});
    EXPECT_EQ(app.sounding("wind"), 0);
    app.play({"tap play_act_btn", "leave", "return", "rounds 2"});
    EXPECT_EQ(app.sounding("wind"), 1);
    app.replay();
    app.play({"seconds 6"});
    EXPECT_EQ(app.sounding("wind"), 0);
    EXPECT_FALSE(app.shown("peeking_witch"));
}

TEST(Witch, BothBackButtonsLeaveAndTheChosenLevelStays) {
    RealApp app("witch");
    app.play({"tap lev_4", "tap back"});
    ASSERT_TRUE(app.comesBackToGames(1));
    app.open("witch");
    app.play({"tap play_act_btn", "seconds 1"});
    EXPECT_EQ(Layer(app, "windows").childCount(), 7);
    app.play({"tap back"});
    EXPECT_TRUE(app.comesBackToGames(1));
}

}  // namespace
}  // namespace game::witch
