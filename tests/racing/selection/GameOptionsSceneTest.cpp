#include "racing/selection/GameOptionsScene.h"

#include <gtest/gtest.h>

#include <sstream>

#include "racing/DashwayGame.h"
#include "racing/GameScore.h"
#include "racing/race/PlayScene.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace game {
namespace {

/// The app's table with the options and the race of the tests' app; the other screens are empty.
class OptionsGame : public DashwayGame {
public:
    using DashwayGame::DashwayGame;

protected:
    std::unique_ptr<Scene> Instantiate_Scene(const Xml& data, unsigned slot) override {
        if (slot == SceneIndex::GAME_OPTIONS_SCENE_INDEX || slot == SceneIndex::PLAY_SCENE_INDEX)
            return DashwayGame::Instantiate_Scene(data, slot);
        return CreateScene<AdScene>(slot, Xml::make("empty"), *this, gameInfo());
    }
    unsigned NextSceneIndex(unsigned slot) override {
        return slot == SceneIndex::START_SCENE_INDEX ? SceneIndex::GAME_OPTIONS_SCENE_INDEX
                                                     : DashwayGame::NextSceneIndex(slot);
    }
};

void PutScenesInPlace(const Xml& data) {
    data.child("scenes").add(data.child("game_selection_scene"));
    const Xml race = data.child("scenes").add(data.child("play_scene"));
    for (const char* map : {"1", "2"}) race.add(race.child("game_skin").copy()).set("area", map);
}

class GameOptionsSceneTest : public testing::Test {
protected:
    GameOptionsSceneTest() {
        app.loop.crashed.listen(app.scope, [](const std::string& error) { ADD_FAILURE() << error; });
        app.waitFor([this] { return game.IsGameReady(); });
        game.ActivateStartScene();
    }
    void enter(unsigned coins) {
        score.SetTotalNumOfCoins(coins);
        game.LoadNextScene();
        ASSERT_EQ(arrive(), SceneIndex::GAME_OPTIONS_SCENE_INDEX);
        player.seconds(0.6);
    }
    unsigned arrive() {
        app.waitFor([this] { return !game.IsMovePending(); });
        return game.CurrentScene()->sceneId();
    }
    void tap(std::initializer_list<const char*> names) {
        for (const char* name : names) player.tap(name), player.seconds(0.8);
    }
    bool isShown(const char* name) const { return player.find(name) && player.find(name)->visible(); }
    bool hasTag(const char* card) const {
        return std::dynamic_pointer_cast<Container>(player.find(card))->childCount() == 3;
    }

    support::TestApp app{{}, PutScenesInPlace};
    std::ostringstream out;
    tools::Player player{app.loop, out};
    OptionsGame game{app.data, *app.info};
    const GameScore score = GameScore::Instance();
};

TEST_F(GameOptionsSceneTest, ABoughtBoatGoesIntoTheRaceOnABoughtMap) {
    enter(40);
    tap({"boat_select_btn", "next_btn", "accept_btn"});
    EXPECT_EQ(score.TotalNumOfCoins(), 20u);
    tap({"map_2"});
    player.seconds(1.2);
    EXPECT_EQ(player.find("selected_veh")->alpha(), 1);
    EXPECT_EQ(player.find("boat_select_btn")->scale(), 0);

    tap({"play_btn", "exit_btn"});
    EXPECT_FALSE(GameScore::Holds(score.UnlockedMapsIndexes(), 2)) << "the child has thought better of it";
    tap({"play_btn", "accept_btn"});
    ASSERT_EQ(arrive(), SceneIndex::PLAY_SCENE_INDEX);
    EXPECT_EQ(score.TotalNumOfCoins(), 0u);
    EXPECT_TRUE(GameScore::Holds(score.UnlockedMapsIndexes(), 2));
    EXPECT_EQ(app.info->Globals()["selected_veh_type"], Value("boat"));
    EXPECT_EQ(app.info->Globals()["selected_map_index"].toWhole(), 2);
    EXPECT_EQ(score.SelectedCar(), 2u);
    tap({"play_bt"});
    player.seconds(1);
    EXPECT_EQ(static_cast<PlayScene&>(*game.CurrentScene()).race().car().holder()->y(), 1024);

    game.LoadPreviousScene();
    ASSERT_EQ(arrive(), SceneIndex::GAME_OPTIONS_SCENE_INDEX);
    EXPECT_EQ(std::dynamic_pointer_cast<Clip>(player.find("boat_select_btn"))->currentFrame(), 1);
    EXPECT_FALSE(hasTag("vehicle_2"));
    tap({"home_btn"});
    EXPECT_EQ(arrive(), SceneIndex::START_SCENE_INDEX);
    EXPECT_FALSE(player.find("vehicle_2"));
}

TEST_F(GameOptionsSceneTest, ACoinTooFewBuysNothing) {
    enter(19);
    tap({"next_btn"});
    EXPECT_FALSE(isShown("accept_btn"));
    tap({"rewarded_video_btn", "exit_btn"});
    EXPECT_EQ(score.TotalNumOfCoins(), 19u);
    EXPECT_FALSE(isShown("play_btn"));

    tap({"vehicle_1", "vehicle_0", "next_btn", "plane_select_btn", "play_btn"});  // too late for a plane
    EXPECT_EQ(score.SelectedCar(), 0u);
    EXPECT_EQ(app.info->Globals()["selected_veh_type"], Value("car"));
    EXPECT_EQ(app.info->Globals()["selected_map_index"].toWhole(), 0) << "no map was tapped";
}

TEST_F(GameOptionsSceneTest, AVehicleIsOpenForAllThreeTypes) {
    enter(100);
    const double place = player.find("car_select_btn")->x();
    tap({"next_btn", "accept_btn", "back_btn"});
    player.seconds(2);
    EXPECT_EQ(player.find("car_select_btn")->x(), place);
    EXPECT_EQ(player.find("car_select_btn")->scale(), 1);

    tap({"plane_select_btn"});
    EXPECT_FALSE(hasTag("vehicle_2"));
    EXPECT_TRUE(hasTag("vehicle_3"));
    tap({"next_btn"});
    EXPECT_TRUE(isShown("play_btn"));
    EXPECT_EQ(score.TotalNumOfCoins(), 80u);
}

}  // namespace
}  // namespace game
