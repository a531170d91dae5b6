#include "racing/DashwayGame.h"

#include <gtest/gtest.h>

#include "framework/screens/scenes/AdScene.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "racing/GameScore.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// The app's order of screens, with empty ones.
class EmptyScreens : public DashwayGame {
public:
    using DashwayGame::DashwayGame;

protected:
    std::unique_ptr<Scene> Instantiate_Scene(const Xml&, unsigned slot) override {
        return CreateScene<AdScene>(slot, Xml::make("empty"), *this, gameInfo());
    }
};

class DashwayGameTest : public testing::Test {
protected:
    DashwayGameTest() {
        app.waitFor([this] { return game.IsGameReady(); });
        game.ActivateStartScene();
    }
    unsigned arrive() {
        app.waitFor([this] { return !game.IsMovePending(); });
        return game.CurrentScene()->sceneId();
    }
    unsigned goOn(const std::string& chosen = "") {
        app.info->challengeId = chosen;
        game.LoadNextScene();
        return arrive();
    }
    unsigned goBack() {
        game.LoadPreviousScene();
        return arrive();
    }

    support::TestApp app;
    EmptyScreens game{app.data, *app.info};
    Dictionary& globals = app.info->Globals();
};

TEST_F(DashwayGameTest, LeadsByVehicleMapAndLevelToTheRace) {
    EXPECT_EQ(goOn(), SceneIndex::CAR_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goOn("3"), SceneIndex::CAR_BACKGROUND_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goOn("1"), SceneIndex::LEVEL_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goOn("0"), SceneIndex::PLAY_SCENE_INDEX);
    EXPECT_EQ(globals["selected_veh_type"], Value("car"));
    EXPECT_EQ(globals["selected_veh_index"], Value("3"));
    EXPECT_EQ(globals["selected_map_index"], Value("1"));
    EXPECT_EQ(globals["selected_level_index"], Value("0"));
    EXPECT_EQ(GameScore::Instance().SelectedCar(), 3u);

    EXPECT_EQ(goBack(), SceneIndex::LEVEL_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goBack(), SceneIndex::CAR_BACKGROUND_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goBack(), SceneIndex::CAR_SELECTION_SCENE_INDEX);
    EXPECT_EQ(goBack(), SceneIndex::START_SCENE_INDEX);
}

TEST_F(DashwayGameTest, EverySixthGiftOpensTheGifts) {
    std::string opened;
    for (int request = 1; request <= 13; ++request) {
        if (!game.GiveGift(true, false)) continue;
        opened += std::to_string(request) + " ";
        EXPECT_EQ(arrive(), SceneIndex::GIFTS_SCENE_INDEX);
        goBack();
    }
    EXPECT_EQ(opened, "1 7 13 ");
}

}  // namespace
}  // namespace game
