#include <gtest/gtest.h>

#include "tests/racing/RaceApp.h"
#include "tests/support/HarmedContent.h"

namespace game {
namespace {

using support::RaceApp;
using support::RaceGame;
using Events = std::vector<std::string>;

TEST(Race, NamesWhatItsElementLacks) {
    for (const char* needed :
         {"game_skin", "controls_dialog", "sounds", "smoke_particle", "pulse_particle", "speed_particle"}) {
        const support::TestApp app;
        const Xml scene = app.data.child("play_scene");
        for (const Xml& child : scene.children(needed)) child.remove();
        try {
            const DashwayPlayScene race(scene);
            FAIL() << needed;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(needed), std::string::npos) << error.what();
        }
    }
}

TEST(Race, ShowsABannerWhereItsElementSaysSo) {
    for (const bool hasBanner : {true, false}) {
        RaceApp app([hasBanner](const Xml& data) {
            if (hasBanner) data.child("play_scene").add(Xml::make("ad_banner"));
        });
        app.enter();
        EXPECT_EQ(app.ads->isBannerShown, hasBanner);
        app.tap("back_bt");
        ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
        EXPECT_FALSE(app.ads->isBannerShown);
    }
}

TEST(Race, WhatItsSheetLacksStaysOffTheRoad) {
    const support::HarmedContent content(support::TestApp::folder());
    for (const char* item : {"coin_anim_", "weapon_item", "magnet", "shield", "exp_"})
        content.rename("race.xml", "\"" + std::string(item), "\"no_" + std::string(item));
    RaceApp app({}, {.manufacturer = "android", .application = content.folder()});
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    app.rounds(600);
    app.crash();
    app.rounds(150);
    EXPECT_TRUE(app.player.find("one_more_life_btn"));
}

/// An iPhone has no back key.
TEST(Race, WithoutAButtonThatLeadsOnItIsLeftAndSaysWhatIsMissing) {
    const support::HarmedContent content(support::TestApp::folder());
    const auto leaves = [&content](const char* button, const std::function<void(RaceApp&)>& play) {
        RaceApp app({}, {.manufacturer = "ios", .application = content.folder()});
        std::string errors;
        app.loop.crashed.listen(app.scope, [&errors](const std::string& error) { errors += error; });
        play(app);
        EXPECT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); })) << button;
        EXPECT_NE(errors.find(button), std::string::npos) << errors;
    };
    content.rename("race_over.xml", "_btn\"", "_gone\"");
    leaves("backward_btn", [](RaceApp& app) {
        app.enter();
        app.drive();
        app.crash();
    });
    content.rename("race.xml", "\"play_bt", "\"no_play_bt");
    leaves("play_bt", [](RaceApp& app) { app.game->LoadNextScene(); });
}

// The drive

TEST(Race, TheCarComesInBeforeTheRoadMoves) {
    RaceApp app;
    app.enter();
    const Background& road = app.race().road();
    EXPECT_EQ(app.ads->interstitials, 2);
    EXPECT_EQ(app.player.find("pause_btn")->y(), 850);  // above the banner
    EXPECT_EQ(app.car().x(), 290);
    app.tapRoad();
    app.rounds(30);
    EXPECT_EQ(app.car().x(), 290);  // taps on the road do nothing yet

    app.tap("play_bt");
    app.rounds(55);
    EXPECT_LT(app.car().y(), 1280);
    EXPECT_GT(app.car().y(), 1024);
    EXPECT_EQ(road.DyChangePerFrame(), 2.2);
    ASSERT_TRUE(app.waitFor([&] { return app.car().y() == 1024; }));

    app.driveBesideTheRoad();
    app.rounds(62);
    EXPECT_EQ(app.race().obstacles()->ObstacleCount(), 0);
    app.rounds(1);
    EXPECT_GT(app.race().obstacles()->ObstacleCount(), 0);
}

TEST(Race, ItsLengthCountsFramesNotSeconds) {
    for (const auto& [pageTime, level, frames] : {std::tuple{2.2, 0, 7013}, {0.5, 0, 1594}, {0.5, 1, 1907}}) {
        for (const double seconds : {1 / 60.0, 0.05}) {
            RaceApp app;
            app.score.SetTotalTimeToCompleteStageHeight(pageTime);
            app.enter(level);
            app.drive();
            app.driveBesideTheRoad();
            const double marker = app.player.find("location_index")->x();
            int passed = 0;
            while (app.car().y() == 1024 && passed < 10'000) app.loop.round(seconds), ++passed;
            EXPECT_NEAR(passed, frames, 1) << pageTime << " " << level;
            const int pages = 50 + 10 * level;
            EXPECT_NEAR(app.player.find("location_index")->x() - marker, 200.0 * (pages + 1) / pages, 0.01);
        }
    }
}

TEST(Race, ATapSteersUnlessTheCarIsOnItsWay) {
    RaceApp app;
    app.enter();
    app.drive();
    const double lanes[] = {290, 477};
    for (int i = 1; i <= 200; ++i) {
        app.race().obstacles()->Reset();  // nothing is in its way
        app.loop.press(384, 1180);
        app.loop.round();
        app.loop.lift();
        app.rounds(9);
        app.tapRoad();  // too early
        app.rounds(10);
        ASSERT_EQ(app.car().x(), lanes[i % 2]) << i;
        ASSERT_EQ(app.car().rotation(), 0);
    }
}

TEST(Race, ARestingFingerKeepsNoOtherFromSteering) {
    RaceApp app;
    app.enter();
    app.drive();
    app.loop.press(300, 1200, 1);
    app.rounds(30);
    EXPECT_EQ(app.car().x(), 477);
    for (const double lane : {290, 477, 290}) {
        app.loop.press(500, 1200, 2);
        app.loop.round();
        app.loop.lift(2);
        app.rounds(25);
        EXPECT_EQ(app.car().x(), lane);
    }
}

TEST(Race, PicturesOverTheRoadKeepItsTaps) {
    RaceApp app;
    app.enter();
    app.drive();
    app.events();
    app.tap("coins_count");
    app.rounds(25);
    EXPECT_EQ(app.car().x(), 290);
    EXPECT_EQ(app.events(), Events{"button_clicked=coins_count"});

    const Point magnet = app.player.find("magnet_status_mc")->bounds().centre();
    app.player.tap(magnet);
    app.rounds(25);
    EXPECT_EQ(app.car().x(), 477) << "at rest it shows nothing";
    app.race().pickUps().SetMagnetMode();
    app.player.tap(magnet);
    app.rounds(25);
    EXPECT_EQ(app.car().x(), 477);
}

// Speed

TEST(SpeedLevels, DivideThePageTime) {
    const SpeedLevels ten{10}, five{5};
    for (const auto& [pageTime, level] : {std::pair{2.2, 0}, {1.35, 5}, {1.0, 7}, {0.5, 9}})
        EXPECT_EQ(ten.LevelShownFor(pageTime), level);
    for (const SpeedLevels& levels : {ten, five})
        for (int level = 0; level < levels.count; ++level)
            EXPECT_EQ(levels.LevelShownFor(levels.PageTime(level)), level);
}

TEST(Race, TheSpeedButtonsStopAtTheEnds) {
    RaceApp app;
    app.enter();
    app.tap("speed_down");
    EXPECT_EQ(app.score.TotalTimeToCompleteStageHeight(), 2.2);
    for (int i = 0; i < 12; ++i) app.tap("speed_up");
    EXPECT_NEAR(app.score.TotalTimeToCompleteStageHeight(), 0.67, 1e-9);
    EXPECT_NEAR(app.race().road().Speed(), 1280 / 0.67, 1e-6);
    const Events events = app.events();
    EXPECT_EQ(events.size(), 26u);
    EXPECT_EQ(events[1], "speed_down=2.2");
}

TEST(Race, TheHornRestsForTwoSecondsThatBreaksDoNotCount) {
    RaceApp app;
    app.enter();
    const auto horn = std::dynamic_pointer_cast<Clip>(app.player.find("horn_btn_mc"));
    app.tap("horn_btn_mc");
    EXPECT_EQ(horn->currentFrame(), 1);
    app.rounds(130);
    EXPECT_EQ(horn->currentFrame(), 0) << "also before the drive";

    app.drive();
    app.driveBesideTheRoad();
    app.tap("horn_btn_mc");
    EXPECT_EQ(horn->currentFrame(), 1);
    app.tap("pause_btn");
    app.rounds(200);
    EXPECT_EQ(horn->currentFrame(), 1);
    app.tap("continue_btn");
    app.rounds(130);
    EXPECT_EQ(horn->currentFrame(), 0);
}

// Pick-ups

TEST(PickUps, ABoostDoublesTheSpeedUntilItsLastPicture) {
    RaceApp app;
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    const auto pagesIn = [&app](double seconds) {  // by the marker's way
        const double before = app.player.find("location_index")->x();
        app.rounds(static_cast<int>(seconds / 0.016));
        return std::round((app.player.find("location_index")->x() - before) / 4);
    };
    app.tap("speed_btn");  // there is none yet
    EXPECT_EQ(pagesIn(44), 20);
    app.race().pickUps().AddSpeed();
    app.tap("speed_btn");
    EXPECT_EQ(app.shown("speed_num"), "0");
    EXPECT_EQ(pagesIn(4.4), 3);  // three seconds count twice
    EXPECT_EQ(pagesIn(22), 10);
}

TEST(PickUps, AMagnetLastsASecondForEachPicture) {
    RaceApp app;
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    const auto status = std::dynamic_pointer_cast<Clip>(app.player.find("magnet_status_mc"));
    EXPECT_EQ(status->currentFrame(), 3);
    app.race().pickUps().SetMagnetMode();
    app.rounds(245);  // four seconds of game time are 250 frames
    EXPECT_TRUE(status->playing());
    app.rounds(10);
    EXPECT_FALSE(status->playing());
    EXPECT_EQ(status->currentFrame(), 3);
}

TEST(PickUps, TheirEffectsStandStillInABreak) {
    RaceApp app;
    app.enter();
    app.drive();
    const auto item = std::make_shared<Quad>(100, 100);
    item->setPlace(390, 424);
    app.car().parent()->addChild(item);
    app.race().pickUps().AddCoin(*item, true);
    app.race().pickUps().RemoveShieldEffect(*item);
    const DisplayPtr coin = app.player.find("coin_anim_"), explosion = app.player.find("exp_");
    EXPECT_EQ(coin->bounds().centre(), (Point{440, 474}));
    EXPECT_EQ(explosion->bounds().centre(), (Point{340, 724})) << "half way to the car";
    app.tap("pause_btn");
    app.rounds(100);
    EXPECT_TRUE(coin->stage() && explosion->stage());
    app.tap("continue_btn");
    app.rounds(40);
    EXPECT_FALSE(coin->stage() || explosion->stage());
}

TEST(PickUps, ACarGoesInAPuffAlsoWhenOnlyItsTailIsInView) {
    RaceApp app;
    app.enter();
    app.drive();
    Quad vehicle(200, 400);
    vehicle.setPlace(384, 500);
    app.race().pickUps().RocketHit(vehicle);
    EXPECT_EQ(app.player.find("exp_")->bounds().centre(), (Point{384, 500}));
    vehicle.setY(-190);
    app.race().pickUps().RocketHit(vehicle);
    EXPECT_EQ(app.player.find("exp_")->bounds().y, 0);
}

TEST(PickUps, ARocketFliesOffTheRoadInASecond) {
    RaceApp app;
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    app.tap("weapon_btn");  // there is none yet
    EXPECT_FALSE(app.player.find("rocket"));
    for (int rocket = 0; rocket < 2; ++rocket) app.race().pickUps().AddRocket();
    EXPECT_EQ(app.shown("rocket_num"), "2");
    const Point button = app.player.find("weapon_btn")->boundsIn(app.loop.stage()).centre();
    for (int half = 0; half < 2; ++half) app.player.tap(button), app.rounds(6);  // a double tap
    EXPECT_EQ(app.shown("rocket_num"), "1");
    app.rounds(30);
    EXPECT_TRUE(app.player.find("rocket"));
    app.rounds(30);
    EXPECT_FALSE(app.player.find("rocket"));
}

// Breaks

TEST(Race, ABreakStopsTheRoadAndTheCarButNotTheSmoke) {
    RaceApp app;
    app.enter();
    app.drive();
    app.tapRoad();
    app.rounds(5);
    const double x = app.car().x();
    EXPECT_GT(x, 290);
    app.tap("pause_btn");
    const double there = app.car().x();
    const Container& layer = *app.car().parent();
    const DisplayPtr smoke = layer.childAt(layer.indexOf(app.car()) - 1);
    const Rect cloud = smoke->ownBounds();
    app.rounds(100);
    EXPECT_EQ(app.car().x(), there);
    EXPECT_NE(smoke->ownBounds(), cloud);
    app.tapRoad();  // on the dim ground: ends the break
    app.rounds(30);
    EXPECT_FALSE(app.race().paused());
    EXPECT_EQ(app.car().x(), 477);
    app.tapRoad();
    app.rounds(30);
    EXPECT_EQ(app.car().x(), 290);
}

TEST(Race, ABreakBeforeTheDriveLeavesTheCarWaiting) {
    RaceApp app;
    app.enter();
    app.tap("pause_btn");
    app.player.waitFor("continue_btn");
    app.tap("speed_up");
    app.tap("continue_btn");
    EXPECT_NEAR(app.score.TotalTimeToCompleteStageHeight(), 2.03, 1e-9);
    app.tapRoad();
    app.rounds(60);
    EXPECT_EQ(app.car().x(), 290);
    EXPECT_EQ(app.player.find("speed_mc")->parent(), app.player.find("speed_bg")->parent());
    app.drive();
    app.tapRoad();
    app.rounds(25);
    EXPECT_EQ(app.car().x(), 477);
}

TEST(PauseDialog, SwitchesSoundAndMusic) {
    RaceApp app;
    const AppSetting& setting = app.info->setting();
    app.enter();
    app.tap("pause_btn");
    const auto sound = std::dynamic_pointer_cast<Clip>(app.player.waitFor("sound_btn"));
    const auto music = std::dynamic_pointer_cast<Clip>(app.player.find("music_btn"));
    EXPECT_EQ(sound->currentFrame(), setting.isSoundOn());
    const Point place = sound->boundsIn(app.loop.stage()).centre();
    for (int half = 0; half < 2; ++half) app.player.tap(place), app.rounds(6);  // a double tap
    EXPECT_FALSE(setting.isSoundOn());
    EXPECT_EQ(sound->currentFrame(), 0);
    app.tap("music_btn");
    EXPECT_FALSE(setting.isMusicOn());
    EXPECT_EQ(music->currentFrame(), 0);
    EXPECT_EQ(app.events(), Events{"button_clicked=pause_btn"});  // the switches send none
    app.tap("continue_btn");
    EXPECT_EQ(app.info->musicMngr().CurrentVolume(), 0);
}

// The music

TEST(Race, TheMusicIsItselfAgainAfterIt) {
    for (const bool isOn : {true, false}) {
        RaceApp app;
        MusicMngr& music = app.info->musicMngr();
        if (!isOn) music.UpdateMusicState(app.info->setting().SwitchMusicState());
        app.enter();
        if (!isOn) {
            app.tap("pause_btn");
            app.tap("music_btn");
            app.tap("continue_btn");
        }
        EXPECT_NEAR(music.CurrentVolume(), 0.1, 1e-9);
        app.tap("back_bt");
        ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
        EXPECT_EQ(music.CurrentVolume(), 0.5);
    }
}

TEST(Race, BeginsAnewInAnotherLanguage) {
    support::RaceApp app;
    app.loop.crashed.listen(app.scope, [](const std::string& error) { ADD_FAILURE() << error; });
    app.enter();
    for (int change = 0; change < 6; ++change) {  // more than the fireworks bear holds
        app.drive();
        app.game->ReloadScene(app.scene(), app.scope, [&app] { app.scene().AddLanguageSceneObjects(); });
        app.run(2);
        ASSERT_TRUE(app.race().isAnimationActive());
        EXPECT_FALSE(app.race().isDriving());
    }
}

}  // namespace
}  // namespace game
