#include "framework/screens/selection/ActivitySelectionScene.h"

#include <gtest/gtest.h>

#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "racing/DashwayGame.h"
#include "tests/racing/ToyGames.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

using support::RealApp;
using support::ToyGames;

const std::string BADGE = " cost_info='spritesheet=cards;texture=label_new' entry_spritesheet='cards'";

/// One card "a", with these attributes.
ToyGames CardWith(const std::string& attributes) {
    return {.cards = {"id='a' " + attributes + BADGE}, .entries = {"unique_id='a'"}};
}

unsigned Coins() { return CoinsCounterState::Instance()->Value(); }
bool Opens(RealApp& app) { return app.waitFor(tools::WayFinder::RunningActivity, 3); }

TEST(ActivitySelectionScene, ACardIsNewUntilItsFirstTap) {
    const support::TemporaryFolder storage;
    ToyGames toys = CardWith("entry_type='new'");
    toys.device.storage = storage.path;
    for (const bool isNew : {true, false}) {
        RealApp app("", toys.setup());
        app.play({"games"});
        ASSERT_EQ(app.shown("newImage") != nullptr, isNew);
        if (isNew) {
            EXPECT_NEAR(app.shown("newImage")->boundsIn(app.loop.stage()).width, app.shown("a")->width() / 2,
                        1);
        }
        app.open("a");
    }
}

TEST(ActivitySelectionScene, CoinsBuyThreeMinutes) {
    RealApp app("", CardWith("entry_type='ad' cost='30'").setup());
    CoinsCounterState::Instance()->Update(25);
    app.play({"games", "wait costImage 0", "tap a"});
    EXPECT_FALSE(Opens(app));
    EXPECT_TRUE(app.shown("stall")) << "the shop offers more coins";
    EXPECT_EQ(Coins(), 25u);

    CoinsCounterState::Instance()->Update(70);
    app.open("a");
    app.play({"games"});
    EXPECT_FALSE(app.shown("cost"));
    app.open("a");
    EXPECT_EQ(Coins(), 40u);

    app.play({"games", "clock 180", "wait cost 10"});
    app.open("a");
    EXPECT_EQ(Coins(), 10u);
}

TEST(ActivitySelectionScene, ASecondTapPaysForNothingWhileTheFirstGameLoads) {
    RealApp app(
        "", ToyGames{{"id='a' cost='30'", "id='b' cost='30'"}, {"unique_id='a'", "unique_id='b'"}}.setup());
    CoinsCounterState::Instance()->Update(60);
    app.play({"games"});
    for (const int finger : {0, 1}) {
        const Point place = app.shown(finger ? "b" : "a")->boundsIn(app.loop.stage()).centre();
        app.player.press(place, finger);
    }
    app.play({"lift 0", "lift 1"});
    EXPECT_TRUE(Opens(app));
    EXPECT_EQ(Coins(), 30u);
}

TEST(ActivitySelectionScene, ATapPaysForNothingWhileAnotherScreenLoads) {
    RealApp app("", CardWith("cost='30'").setup());
    CoinsCounterState::Instance()->Update(60);
    app.play({"games", "seconds 1"});
    app.player.press(app.shown("a")->boundsIn(app.loop.stage()).centre(), 0);
    GameBase::CurrentGame().LoadScene(SceneIndex::CAR_SELECTION_SCENE_INDEX, true);  // as a task of the guide
    app.play({"lift 0", "wait scene car_selection_scene"});
    EXPECT_EQ(Coins(), 60u);
}

TEST(ActivitySelectionScene, CoinsFromTheCountersShopAreKeptThoughTheChildLeavesInTheirFlight) {
    const support::TemporaryFolder storage;
    ToyGames toys = CardWith("");
    toys.device.storage = storage.path;
    for (const char* leaving : {"back", "leave"}) {
        unsigned before = 0;
        {
            RealApp app("", toys.setup());
            before = Coins();
            app.play({"games", "tap coins_counter", "wait stall", "back", "back", "wait scene start_scene",
                      "games"});
            app.play({"tap coins_counter", "seconds 1", "tap rewarded_video_coins_30", "ads reward"});
            if (app.loop.adStandIn()->onScreen()) app.play({"ads close"});
            app.play({"wait flying_coin 1", "seconds 1.2"});
            ASSERT_LT(Coins(), before + 30);
            app.play({leaving, leaving, "seconds 0.5"});
        }
        RealApp restarted("", toys.setup());
        EXPECT_EQ(Coins(), before + 30) << leaving;
    }
}

TEST(ActivitySelectionScene, AVideoCardAsksAtEveryTap) {
    RealApp app("", CardWith("entry_type='video'").setup());
    app.play({"games", "ads none", "tap a"});
    EXPECT_FALSE(Opens(app));
    app.play({"ads loaded", "seconds 1", "tap a", "wait ad 1", "ads close"});
    EXPECT_FALSE(Opens(app));
    for (int visit = 1; visit <= 2; ++visit) {
        app.play({"games", "wait watchVideo 0", "tap a", "wait ad 1", "ads reward"});
        EXPECT_TRUE(Opens(app));
        EXPECT_EQ(app.events("rewarded_video_completion id=activity_selection"), visit);
    }
    EXPECT_EQ(app.events("rewarded_video_start id=activity_selection"), 3);
}

TEST(ActivitySelectionScene, WithoutAdsAVideoCardOpensAtOnceAndTakesNoCoins) {
    ToyGames toys = CardWith("entry_type='video_cost' cost='30'");
    toys.device.manufacturer = "linux";
    RealApp app("", toys.setup());
    CoinsCounterState::Instance()->Update(30);
    app.open("a");
    EXPECT_EQ(Coins(), 30u);
}

TEST(ActivitySelectionScene, ACardOfThePriceListIsBoughtFirst) {
    ToyGames toys = CardWith("");
    toys.change = [](const Xml& scenes) {
        scenes.child("activity_selection_scene")
            .add(Xml::parse("<costs><asset name='a' type='coins' price='40'/></costs>"));
    };
    RealApp app("", toys.setup());
    CoinsCounterState::Instance()->Update(50);
    app.play({"games", "tap a"});
    EXPECT_FALSE(Opens(app));
    app.open("a");
    EXPECT_EQ(Coins(), 10u);
}

TEST(ActivitySelectionScene, ACardBoughtForOneUseOpensEachTimeWhateverElseIsTapped) {
    ToyGames toys{{"id='a'", "id='b'", "id='c'"}, {"unique_id='a'", "unique_id='b'", "unique_id='c'"}};
    toys.change = [](const Xml& scenes) {
        scenes.child("activity_selection_scene")
            .add(Xml::parse("<costs coins_consume_method='one_use' consume_immediately_after_purchase='true'>"
                            "<asset name='a' type='coins' price='40'/>"
                            "<asset name='b' type='coins' price='10'/></costs>"));
    };
    RealApp app("", toys.setup());
    CoinsCounterState::Instance()->Update(150);
    for (const unsigned left : {110u, 70u, 30u}) {
        app.play({"games"});
        std::vector<Point> taps;
        for (const char* card : {"a", "a", "b", "c"})
            taps.push_back(app.shown(card)->boundsIn(app.loop.stage()).centre());
        for (const Point place : taps) app.player.tap(place);
        ASSERT_TRUE(Opens(app));
        EXPECT_EQ(GameInfo::Instance().Globals()["SelectedActivityID"].toText(), "a");
        EXPECT_EQ(Coins(), left);
    }
}

TEST(ActivitySelectionScene, AGameThatCantPlayGivesItsPriceBack) {
    const support::TemporaryFolder storage, loading, playing;
    const std::string cost = " cost='40'", broken = " fails='true'", lost = " sheet='games/lost'";
    ToyGames toys{{"id='a'", "id='broken'", "id='lost'", "id='nowhere'", "id='a_2'" + cost,
                   "id='broken_2'" + cost, "id='lost_2'" + cost, "id='free'", "id='dear' cost='70'"},
                  {"unique_id='a' sheet='games/cards'", "unique_id='broken'" + broken,
                   "unique_id='lost'" + lost, "unique_id='a_2'", "unique_id='broken_2'" + broken,
                   "unique_id='lost_2'" + lost, "unique_id='free'", "unique_id='dear'"}};
    toys.device.storage = storage.path;
    toys.change = [](const Xml& scenes) {
        const Xml costs =
            Xml::parse("<costs coins_consume_method='one_use' consume_immediately_after_purchase='true'/>");
        for (const std::string card : {"a", "broken", "lost", "nowhere", "dear"})
            costs.add(Xml::parse("<asset type='coins' price='40' name='" + card + "'/>"));
        scenes.child("activity_selection_scene").add(costs);
    };
    {
        RealApp app("", toys.setup());
        app.play({"ads none"});
        for (const char* card : {"broken", "lost", "nowhere", "broken_2", "lost_2"}) {
            CoinsCounterState::Instance()->Update(100);
            app.play({"games", std::string("tap ") + card, "seconds 2"});
            EXPECT_EQ(app.takeErrors().size(), 1u) << card;
            EXPECT_EQ(Coins(), 100u) << card;
        }
        for (const char* card : {"a", "a_2"}) {
            for (const bool isCutShort : {true, false}) {
                CoinsCounterState::Instance()->Update(100);
                app.open(card);
                EXPECT_EQ(Coins(), 60u) << card;
                isCutShort ? app.game<support::ToyGame>().GiveUp()
                           : app.game<support::ToyGame>().onAnimComplete();
                app.play({"games", "clock 180", "seconds 10"});
                EXPECT_EQ(Coins(), isCutShort ? 100u : 60u) << card;
            }
        }
        app.open("free");
        app.game<support::ToyGame>().GiveUp();
        app.play({"games"});
        EXPECT_EQ(Coins(), 60u);
        app.play({"tap dear", "seconds 1"});  // the second of its two prices is too high
        EXPECT_EQ(Coins(), 60u);
        app.play({"games"});

        app.player.tap(app.shown("a")->boundsIn(app.loop.stage()).centre());
        ASSERT_TRUE(GameBase::CurrentGame().IsMovePending());
        EXPECT_EQ(Coins(), 20u);
        std::filesystem::copy(storage.path, loading.path, std::filesystem::copy_options::recursive);
        ASSERT_TRUE(Opens(app));
        std::filesystem::copy(storage.path, playing.path, std::filesystem::copy_options::recursive);
    }
    for (const auto& [killed, left] : {std::pair{&loading, 60u}, {&playing, 20u}}) {
        toys.device.storage = killed->path;
        RealApp app("", toys.setup());
        EXPECT_EQ(Coins(), left);
    }
}

TEST(ActivitySelectionScene, AfterAPriceHasComeBackTheCardCostsItAgain) {
    const support::TemporaryFolder storage, loading;
    ToyGames toys{{"id='a' cost='40'", "id='broken' cost='40'", "id='lost' cost='40'"},
                  {"unique_id='a' sheet='games/cards'", "unique_id='broken' fails='true'",
                   "unique_id='lost' sheet='games/lost'"}};
    toys.device.storage = storage.path;
    const auto costs = [](const RealApp& app, const char* card) {
        return std::static_pointer_cast<Container>(app.shown(card))->childNamed("cost") != nullptr;
    };
    {
        RealApp app("", toys.setup());
        CoinsCounterState::Instance()->Update(100);
        app.play({"ads none"});
        for (const char* card : {"broken", "lost"}) {
            app.play({"games", std::string("tap ") + card, "seconds 2", "games"});
            EXPECT_EQ(app.takeErrors().size(), 1u) << card;
            EXPECT_TRUE(costs(app, card)) << card;
        }
        app.open("a");
        app.game<support::ToyGame>().GiveUp();
        app.play({"games", "seconds 1"});
        EXPECT_TRUE(costs(app, "a"));
        EXPECT_EQ(Coins(), 100u);

        app.player.tap(app.shown("a")->boundsIn(app.loop.stage()).centre());
        ASSERT_TRUE(GameBase::CurrentGame().IsMovePending());
        std::filesystem::copy(storage.path, loading.path, std::filesystem::copy_options::recursive);
    }
    toys.device.storage = loading.path;  // killed while the game loaded
    RealApp app("", toys.setup());
    app.play({"clock 100", "games"});
    EXPECT_EQ(Coins(), 100u);
    EXPECT_TRUE(costs(app, "a"));
}

TEST(ActivitySelectionScene, OnlyACardThatOpensMakesTheWayBackDouble) {
    RealApp app("", ToyGames{{"id='a'", "id='nowhere' cost='5'"},
                             {"unique_id='a'"},
                             [](const Xml& scenes) {
                                 scenes.child("activity_selection_scene").set("sub_activity", "TRUE");
                             }}
                        .setup());
    CoinsCounterState::Instance()->Update(5);
    app.play({"games", "tap nowhere"});
    EXPECT_EQ(app.takeErrors().size(), 1u);
    EXPECT_EQ(Coins(), 5u);
    EXPECT_FALSE(GameInfo::Instance().Globals()["DoubleBack"].toBool());

    app.open("a");
    app.game<support::ToyGame>().onAnimComplete();
    app.play({"wait scene start_scene 1"});
}

TEST(ActivitySelectionScene, TheRoomsHaveTheirOwnScreenOnceGlobalsNamesIt) {
    RealApp app("rooms", ToyGames{{"id='rooms'"}, {"unique_id='rooms'"}}.setup());
    Dictionary& globals = GameInfo::Instance().Globals();
    for (const Value& entry :
         {globals["ActivitiesMap"]["rooms"], GameBase::CurrentGame().ActivitiesDictionary()["rooms"]}) {
        ASSERT_TRUE(entry.as<SelectedActivityInfo>());
        EXPECT_EQ(entry.as<SelectedActivityInfo>()->sceneId, SceneIndex::ACTIVITITIES_SCENE_1_INDEX);
    }
    globals["RoomSelectionSceneId"] = unsigned{SceneIndex::CAR_SELECTION_SCENE_INDEX};
    app.play({"games", "tap rooms", "wait scene car_selection_scene 2"});
}

TEST(WayFinder, FindsACardOnAnyPageFromTheMiddleOfARace) {
    ToyGames toys{.device = {.manufacturer = "ios"}};
    for (int i = 0; i < 27; ++i) {
        toys.cards.push_back("id='toy_" + std::to_string(i) + "' priority='" + std::to_string(i) + "'");
        toys.entries.push_back("unique_id='toy_" + std::to_string(i) + "'");
    }
    RealApp app("", toys.setup());
    app.play({"tap play_control", "wait scene car_selection_scene", "seconds 1", "tap 0",
              "wait scene car_bg_selection_scene", "seconds 1", "tap 0", "wait scene level_selection_scene",
              "seconds 1", "tap 0", "wait scene play_scene"});
    for (const std::string card : {"toy_26", "toy_9"}) {
        app.play({"open " + card});
        EXPECT_EQ(app.game<support::ToyGame>().name(), card);
    }
}

}  // namespace
}  // namespace game
