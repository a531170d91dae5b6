#include "framework/screens/standard/ActivityScene.h"

#include <gtest/gtest.h>

#include "racing/DashwayGame.h"
#include "tests/racing/ToyGames.h"

namespace game {
namespace {

using support::RealApp;
using support::ToyGame;
using support::ToyGames;

const ToyGames TWO = {.cards = {"id='a'", "id='b'"},
                      .entries = {"unique_id='a' bits='8'", "unique_id='b' own_back_button='true'"}};

TEST(ActivityScene, AGameThatIsDoneGoesBackByOneScreen) {
    RealApp app("a", TWO.setup());
    EXPECT_EQ(app.events("activities id=a"), 1);
    EXPECT_GT(app.events("screen_view screen_name=a"), 0);
    ToyGame& toy = app.game<ToyGame>();
    const int before = toy.suspensions;
    app.play({"leave", "return"});
    EXPECT_EQ(toy.suspensions, before + 1);

    app.play({"back"});
    toy.onAnimComplete();
    app.play({"seconds 2"});
    EXPECT_TRUE(tools::WayFinder::IsAtGames());
    EXPECT_FALSE(toy.isAnimationActive());
}

TEST(ActivityScene, AGameThatIsDoneTriesAgainWhenTheWayBackFails) {
    struct Shelf : Scene {
        using Scene::Scene;
        void LoadContent(std::function<void()> done) override {
            if (++loads == 2) throw std::bad_alloc();
            Scene::LoadContent(std::move(done));
        }
        int loads = 0;
    };
    RealApp app("", TWO.setup());
    GameBase& game = GameBase::CurrentGame();
    const unsigned shelf = GameInfo::Instance().soundMngr().NewVirtalSceneId();
    game.AddScene(CreateScene<Shelf>(shelf, Xml::parse("<shelf/>"), game, GameInfo::Instance()));
    const auto arrives = [&app, &game](unsigned scene) {
        return app.waitFor([&] { return !game.IsMovePending() && game.CurrentScene()->sceneId() == scene; },
                           3);
    };
    game.LoadScene(shelf, true);
    ASSERT_TRUE(arrives(shelf));
    GameInfo::Instance().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = "b";
    game.LoadScene(SceneIndex::ACTIVITITIES_SCENE_1_INDEX, true);
    ASSERT_TRUE(arrives(SceneIndex::ACTIVITITIES_SCENE_1_INDEX));
    app.game<ToyGame>().onAnimComplete();
    EXPECT_TRUE(arrives(shelf));
    EXPECT_EQ(app.takeErrors().size(), 1u);
}

TEST(ActivityScene, TheBackButtonStaysOnTopAndHoldsTheGameWhileItAsks) {
    RealApp app("a", TWO.setup());
    ToyGame& toy = app.game<ToyGame>();
    toy.Restart();
    app.way.CloseAds();
    app.play({"tap back_button", "wait cancel"});
    const double asked = toy.juggler().time();
    app.play({"leave", "return", "seconds 1"});
    EXPECT_EQ(toy.juggler().time(), asked);
    app.play({"tap cancel", "seconds 1"});
    EXPECT_GT(toy.juggler().time(), asked);

    app.play({"tap back_button", "wait ok", "seconds 1", "tap ok"});
    EXPECT_TRUE(app.comesBackToGames(1));
}

TEST(ActivityScene, AThumbOnTheTentsCoinsOpensNoShopInTheGame) {
    RealApp app("", {.device = {.manufacturer = "linux"}});
    app.leave();
    app.play({"seconds 1", "press 650 67 1"});
    app.open("meteors");
    app.play({"seconds 1", "lift 1", "seconds 1"});
    EXPECT_FALSE(app.shown("stall"));
    app.leave();
    app.play({"seconds 1", "press 650 67 1", "lift 1", "seconds 1"});
    EXPECT_TRUE(app.shown("stall"));
}

TEST(ActivityScene, WhileTheExitQuestionComesTheOtherHandOpensNoShop) {
    RealApp app("washing_dishes", {.device = {.manufacturer = "linux"}});
    app.play({"seconds 1", "press 66 66 1", "press 650 67 2"});
    for (const int finger : {1, 2}) app.loop.lift(finger);  // in one round
    app.play({"seconds 1"});
    EXPECT_TRUE(app.shown("cancel"));
    EXPECT_FALSE(app.shown("stall"));
}

TEST(ActivityScene, BesideARestingThumbTooADoubleTapOnACardOpensOnlyItsGame) {
    RealApp app("", {.device = {.manufacturer = "linux"}});
    app.leave();
    app.play({"seconds 1", "press 390 1130 1"});
    const Point card = app.shown("animal_wash")->boundsIn(app.loop.stage()).centre();
    for (int half = 0; half < 2; ++half) app.player.tap(card), app.player.rounds(12);
    app.play({"seconds 1"});
    EXPECT_TRUE(app.shown("pet_room"));
}

TEST(ActivityScene, BannerAndBackButtonAreEachGamesOwnChoice) {
    RealApp app("a", TWO.setup());
    for (const bool isFirst : {true, false, true}) {
        EXPECT_EQ(app.shown("back_button") != nullptr, isFirst);
        EXPECT_EQ(GameInfo::gloablGameInfo().currentBannerHeight() > 0, isFirst);
        EXPECT_EQ(bool(app.game<ToyGame>().adbannerControlCallback), isFirst);
        app.game<ToyGame>().onAnimComplete();
        app.open(isFirst ? "b" : "a");
    }
}

TEST(ActivityScene, TheSecondHostPlaysItsGamesInTurn) {
    const auto addHost = [](const Xml& scenes) {
        const Xml list = scenes.add("animation_activities_scene_2").add("animation_activities");
        for (const char* name : {"one", "two", "room_3"})
            list.add(ToyGames::Toy(std::string("unique_id='") + name + "'"));
    };
    RealApp app("a", ToyGames{{"id='a'", "id='objects_puzzles'"}, {"unique_id='a'"}, addHost}.setup());
    for (const char* name : {"one", "two", "room_3", "one"}) {
        app.game<ToyGame>().onAnimComplete();
        app.open("objects_puzzles");
        EXPECT_EQ(app.game<ToyGame>().name(), name);
    }
    EXPECT_GT(app.events("screen_view screen_name=rooms"), 0);
}

TEST(ActivityScene, AGameThatIsMissingOrBrokenSaysSoAndLeavesTheOthersPlayable) {
    RealApp app(
        "", ToyGames{{"id='meteors'", "id='lost'", "id='broken'", "id='a'"},
                     {"unique_id='lost' sheet='nowhere'", "unique_id='broken' fails='true'", "unique_id='a'"}}
                .setup());
    for (const std::string card : {"meteors", "lost", "broken"}) {
        app.play({"games", "tap " + card});
        EXPECT_TRUE(app.waitFor([&app] { return !app.takeErrors().empty(); })) << card;
        EXPECT_TRUE(app.comesBackToGames(1)) << card;
        EXPECT_FALSE(app.shown("loading_page")) << card;
        app.open("a");
    }
}

TEST(ActivityScene, AGameMayLeadStraightToAnotherOrToItself) {
    RealApp app("a", TWO.setup());
    for (const char* next : {"b", "b", "a"}) {
        GameInfo::Instance().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = next;
        GameBase::CurrentGame().LoadCurrScene();
        ASSERT_TRUE(app.waitFor(tools::WayFinder::RunningActivity));
        EXPECT_EQ(app.game<ToyGame>().name(), next);
    }
}

TEST(ActivityScene, ALongLoadIsCoveredWithinHalfASecondUntilItsGameIsThere) {
    RealApp app(
        "a",
        ToyGames{{"id='a'"}, {"unique_id='a' page='true'", "unique_id='b' loads='2' page='true'"}}.setup());
    for (const char* from : {"a", "b"}) {
        EXPECT_EQ(app.game<ToyGame>().name(), from);
        GameInfo::Instance().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = "b";
        GameBase::CurrentGame().LoadCurrScene();
        app.play({"seconds 0.25"});
        EXPECT_EQ(app.shown("loading_page")->alpha(), 0);
        for (int quarters = 2; quarters < 8; ++quarters) {
            app.play({"seconds 0.25"});
            ASSERT_TRUE(app.shown("loading_page")) << quarters;
            EXPECT_GT(app.shown("loading_page")->alpha(), 0.5) << quarters;
        }
        ASSERT_TRUE(app.waitFor(tools::WayFinder::RunningActivity));
        EXPECT_FALSE(app.shown("loading_page"));
    }
}

}  // namespace
}  // namespace game
