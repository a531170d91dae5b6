#include <gtest/gtest.h>

#include <algorithm>

#include "tests/racing/RaceApp.h"
#include "tools/play/Driver.h"

namespace game {
namespace {

using support::RaceApp;
using support::RaceGame;
using Events = std::vector<std::string>;

TEST(Crash, PaysSlowsDownAndOffersAnotherTry) {
    RaceApp app;
    app.score.SetTotalTimeToCompleteStageHeight(2);
    app.enter();
    app.drive();
    app.giveCoins(12);
    app.events();
    app.crash();
    EXPECT_EQ(app.score.TotalNumOfCoins(), 12u);
    EXPECT_EQ(app.score.HighScore(), 12u);
    EXPECT_NEAR(app.score.TotalTimeToCompleteStageHeight(), 2.17, 1e-9);
    EXPECT_TRUE(app.race().paused());

    app.rounds(14);  // six pictures, 24 a second, though the race stands
    EXPECT_TRUE(app.player.find("exp_"));
    app.rounds(4);
    EXPECT_FALSE(app.player.find("exp_"));
    app.rounds(100);
    EXPECT_FALSE(app.player.find("replay_btn"));
    app.rounds(4);
    EXPECT_EQ(app.shown("cur_level_score"), "12");
    app.tap("one_more_life_btn");
    app.loop.leave();  // the film covers the app
    app.ads->rewarded.tell();
    app.rounds(600);
    app.loop.comeBack();
    EXPECT_FALSE(app.player.find("one_more_life_btn"));
    EXPECT_EQ(app.events(), (Events{"stage_height_time_completion_fail=2", "button_clicked=one_more_life_btn",
                                    "rewarded_videos_counter=1"}));
    EXPECT_EQ(dynamic_cast<Clip&>(*app.player.find("countdown_")).frameTexture(0),
              app.race().road().Atlas()->texture("countdown_3"));
    app.rounds(175);  // three pictures, one a second
    EXPECT_TRUE(app.race().paused());
    app.rounds(10);
    EXPECT_FALSE(app.race().paused());
    EXPECT_NEAR(app.race().road().DyChangePerFrame(), 2.17, 1e-9);
    const Container& layer = *app.car().parent();
    EXPECT_LT(layer.indexOf(app.car()), layer.indexOf(*app.player.find("progress_bar")))
        << "what comes down the road stays below the buttons";

    app.giveCoins(5);
    EXPECT_EQ(app.shown("coins_count"), "17");
    app.crash();
    EXPECT_EQ(app.score.TotalNumOfCoins(), 17u);
    EXPECT_EQ(app.score.TotalTimeToCompleteStageHeight(), 2.2);
    app.rounds(130);
    app.tap("one_more_life_btn");
    app.ads->rewarded.tell();
    EXPECT_EQ(app.events().back(), "rewarded_videos_counter=2");
}

TEST(Crash, LeavesAWayThroughAfterTheVideo) {
    RaceApp app;
    int continues = 0;
    for (int race = 0; race < 100; ++race) {
        app.score.SetTotalTimeToCompleteStageHeight(1.8);
        app.enter();
        app.drive();
        while (app.race().isDriving()) app.loop.round();  // without steering
        if (app.race().paused()) {
            app.rounds(130);
            app.tap("one_more_life_btn");
            app.ads->rewarded.tell();
            ASSERT_TRUE(app.waitFor([&] { return !app.race().paused(); }));
            tools::Driver(app.race()).drive(app.player, 5);
            EXPECT_FALSE(app.race().paused()) << "race " << race;
            ++continues;
        }
        app.loop.key({.code = Key::back});
        ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
    }
    EXPECT_GT(continues, 50);
}

TEST(Crash, HidesTheVideoWhenThereIsNone) {
    RaceApp app;
    app.enter();
    app.drive();
    app.ads->hasVideo = false;
    app.crash();
    app.rounds(130);
    EXPECT_TRUE(app.player.find("replay_btn"));
    EXPECT_FALSE(app.player.find("one_more_life_btn")->visible());
}

TEST(Crash, WithoutADialogGoesBackToTheLevels) {
    RaceApp app([](const Xml& data) { data.child("play_scene").child("game_over_dialog").remove(); });
    app.enter();
    app.drive();
    app.crash();
    app.rounds(115);
    EXPECT_TRUE(app.isAt(RaceGame::race));
    EXPECT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
}

TEST(Crash, AnyButtonThatLeadsOnIsAWayOut) {
    RaceApp app([](const Xml& data) {
        for (const Xml& object : data.child("play_scene").child("game_over_dialog").children()) {
            if (object.attribute("name") == "replay_btn") object.remove();
            if (object.attribute("name") == "backward_btn") object.set("name", "back_bt");
        }
    });
    app.enter();
    app.drive();
    app.crash();
    app.rounds(130);
    ASSERT_TRUE(app.player.find("one_more_life_btn"));
    app.tap("back_bt");
    EXPECT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
}

TEST(Finish, PaysSpeedsUpAndOpensTheNextLevel) {
    RaceApp app;
    app.score.SetTotalTimeToCompleteStageHeight(0.6);
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    app.giveCoins(7);
    app.events();
    while (app.race().isDriving()) app.loop.round();
    EXPECT_EQ(app.score.TotalTimeToCompleteStageHeight(), 0.5);
    EXPECT_EQ(app.score.TotalNumOfCoins(), 7u);
    EXPECT_EQ(app.score.HighScore(), 0u);
    EXPECT_EQ(app.score.LevelScoreDictionary()[0], Value(3)) << "kept, whatever happens now";
    app.rounds(34);  // it drives off as fast as it came
    EXPECT_EQ(app.events(), Events{});
    app.rounds(4);
    EXPECT_EQ(app.events(), (Events{"stage_height_time_completion_success=0.5", "level_done=0"}));
    EXPECT_EQ(app.score.LevelScoreDictionary()[0], Value(3));
    EXPECT_EQ(app.info->Globals()["open_new_level"], Value(true));
    app.rounds(280);
    EXPECT_TRUE(app.isAt(RaceGame::race));
    ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
    EXPECT_TRUE(app.loop.stage().children().empty());
}

TEST(Finish, SurvivesAKill) {
    const support::TemporaryFolder storage, left;
    {
        RaceApp app({}, {.manufacturer = "android", .storage = storage.path});
        app.score.SetTotalTimeToCompleteStageHeight(0.5);
        app.enter();
        app.drive();
        app.driveBesideTheRoad();
        app.giveCoins(7);
        while (app.race().isDriving()) app.loop.round();
        std::filesystem::copy(storage.path, left.path, std::filesystem::copy_options::recursive);
    }
    const Loop loop({.device = {.storage = left.path}});
    EXPECT_EQ(GameScore::Instance().LevelScoreDictionary()[0], Value(3));
    EXPECT_EQ(GameScore::Instance().TotalNumOfCoins(), 7u);
}

TEST(Finish, IsCelebratedEachTime) {
    RaceApp app([](const Xml& data) {
        data.child("play_scene").add(Xml::parse(R"(
            <firework_animation spriteshet_path="race">
                <fireworks_sound file="audio/long.mp3" volume="1"/>
                <firwork_prefixes prefix_1="coin_anim_" prefix_2="car_" prefix_3="exp_"/>
            </firework_animation>)"));
    });
    for (int visit = 0; visit < 6; ++visit) {
        app.score.SetTotalTimeToCompleteStageHeight(0.5);
        app.enter();
        app.drive();
        app.driveBesideTheRoad();
        while (app.race().isDriving()) app.loop.round();
        const auto sounds = app.loop.sounds().playing();
        EXPECT_EQ(std::ranges::count_if(sounds, [](auto& one) { return one.first.ends_with("praise.mp3"); }),
                  1);
        const Container& layer = *app.car().parent();
        const int before = layer.childCount();
        app.rounds(120);  // it drives off, and all three colours burst
        EXPECT_EQ(layer.childCount(), before + 3) << visit;
        ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
    }
}

/// The road always leaves a way: whoever looks ahead gets through.
TEST(Race, ACarefulDriverReachesTheFinish) {
    for (const double pageTime : {2.2, 1.0}) {
        RaceApp app;
        tools::Driver driver(app.race());
        for (int drive = 0; drive < 50; ++drive) {
            app.score.SetTotalTimeToCompleteStageHeight(pageTime);
            app.enter();
            app.drive();
            driver.drive(app.player, 300);
            ASSERT_FALSE(app.race().paused()) << "crash in drive " << drive << " at " << pageTime;
            EXPECT_GT(app.race().pickUps().coins(), 30u);
            ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
        }
    }
}

TEST(Race, AReplayIsLikeTheFirstRace) {
    RaceApp app;
    app.enter();
    for (int i = 0; i < 10; ++i) {
        app.drive();
        app.driveBesideTheRoad();
        app.tap("horn_btn_mc");
        app.giveCoins(3);
        app.race().pickUps().AddRocket();
        app.race().pickUps().AddShieldEffect();
        app.race().pickUps().SetMagnetMode();
        app.rounds(100);
        const int before = app.ads->interstitials;
        if (i % 2) {
            app.crash();
            app.rounds(125);
        } else {
            app.tap("pause_btn");
        }
        app.tap("replay_btn");
        app.rounds(1);
        EXPECT_EQ(app.ads->interstitials, before + 1);
        EXPECT_EQ(app.shown("coins_count"), "0");
        EXPECT_EQ(app.shown("rocket_num"), "0");
        EXPECT_EQ(app.car().x(), 290);
        EXPECT_EQ(app.race().obstacles()->ObstacleCount(), 0);
        EXPECT_FALSE(app.race().paused());
        app.events();
        app.tap("horn_btn_mc");
        EXPECT_EQ(app.events(), Events{"button_clicked=horn_btn_mc"});
        EXPECT_EQ(std::dynamic_pointer_cast<Clip>(app.player.find("horn_btn_mc"))->currentFrame(), 1);
    }
    EXPECT_EQ(app.score.TotalNumOfCoins(), 30u);
}

/// Every way out, in every state: the levels come, the coins are paid, and nothing stays behind.
TEST(Race, LeavesNothingBehind) {
    RaceApp app;
    const auto leave = [&app](int way) {
        app.enter();
        if (way != 0) {
            app.drive();
            app.giveCoins(1);
            app.race().pickUps().AddRocket();
            app.tap("weapon_btn");
            app.rounds(90);
        }
        switch (way) {
            case 1:
                app.tap("back_bt");
                break;
            case 2:
                app.tap("pause_btn");
                app.tap("backward_btn");
                break;
            case 3:
                app.crash();
                app.rounds(130);
                app.tap("backward_btn");
                break;
            case 4:
                app.crash();
                app.rounds(130);
                app.tap("one_more_life_btn");
                app.ads->rewarded.tell();
                app.rounds(60);
                [[fallthrough]];
            default:
                app.loop.key({.code = Key::back});
        }
        ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); })) << way;
        app.rounds(10);
        EXPECT_TRUE(app.loop.stage().children().empty()) << way;
    };
    for (int way = 0; way < 5; ++way) leave(way);
    const auto first = app.loop.statistics();
    for (int i = 0; i < 10; ++i) leave(i % 5);
    const auto last = app.loop.statistics();
    EXPECT_LE(last.displayObjects, first.displayObjects);
    EXPECT_LE(last.kept, first.kept);
    EXPECT_LE(last.textures, first.textures);
    EXPECT_EQ(app.score.TotalNumOfCoins(), 12u);
}

TEST(Race, GoesOnWhenTheAppComesBack) {
    RaceApp app;
    app.enter();
    app.drive();
    app.giveCoins(5);
    app.game->AppDeactiveHandler();
    EXPECT_EQ(app.score.TotalNumOfCoins(), 5u);  // phones end apps that are away
    app.game->AppActiveHandler();
    app.rounds(5);
    EXPECT_TRUE(app.race().isDriving());
    app.giveCoins(2);
    app.crash();
    EXPECT_EQ(app.score.TotalNumOfCoins(), 7u);
}

TEST(Race, KeepsAPagesCoinsAsSoonAsItIsDriven) {
    RaceApp app;
    app.score.SetTotalTimeToCompleteStageHeight(0.5);
    app.enter();
    app.drive();
    app.driveBesideTheRoad();
    app.giveCoins(5);
    app.rounds(35);
    EXPECT_EQ(app.score.TotalNumOfCoins(), 5u);
    app.giveCoins(2);
    app.crash();
    EXPECT_EQ(app.score.TotalNumOfCoins(), 7u);
    EXPECT_EQ(app.score.HighScore(), 7u);

    app.score.SetTotalNumOfCoins(NONE - 1);
    app.giveCoins(2);
    app.rounds(120);
    app.tap("backward_btn");
    ASSERT_TRUE(app.waitFor([&] { return app.isAt(RaceGame::levels); }));
    EXPECT_EQ(app.score.TotalNumOfCoins(), NONE) << "a full purse stays full";
}

TEST(ShopDialog, GivesAllCarsInAFreeVersion) {
    RaceApp app([](const Xml& data) { data.child("play_scene").set("free_version", "true"); });
    app.enter();
    app.tap("car_shop");
    app.tap("car_04");
    EXPECT_EQ(app.score.SelectedCar(), 3u);
    EXPECT_EQ(app.score.UnlockedVeciclesIndexes(), Value::List{0});
}

TEST(ShopDialog, SellsCars) {
    RaceApp app;
    app.score.SetTotalNumOfCoins(299);
    app.enter();
    const auto choose = [&app](const char* car) {
        app.tap("car_shop");
        app.tap(car);
        return app.score.SelectedCar();
    };
    EXPECT_EQ(choose("car_04"), 0u);  // 300 coins
    EXPECT_EQ(choose("car_03"), 2u);
    EXPECT_EQ(app.score.TotalNumOfCoins(), 99u);
    EXPECT_EQ(app.score.UnlockedVeciclesIndexes(), (Value::List{0, 2}));
    EXPECT_EQ(choose("car_02"), 2u);
    EXPECT_EQ(choose("car_01"), 0u);
    EXPECT_EQ(choose("car_03"), 2u);
    EXPECT_EQ(app.score.TotalNumOfCoins(), 99u);
}

}  // namespace
}  // namespace game
