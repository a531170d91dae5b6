#include "engine/host/Words.h"
#include "racing/VMain.h"

#include <gtest/gtest.h>

#include "framework/screens/scenes/GameBase.h"
#include "racing/GameScore.h"
#include "racing/race/PlayScene.h"
#include "tests/support/TestApp.h"
#include "tools/play/AppCommands.h"
#include "tools/play/Driver.h"
#include "tools/player/Player.h"

namespace game {
namespace {

/// The app itself, with its own content. A vehicle is chosen.
class AppTest : public testing::Test {
protected:
    AppTest() {
        loop_.crashed.listen(life_, [](const std::string& error) { ADD_FAILURE() << error; });
        tools::teachApp(player_);
        play({"wait play_control", "tap play_control", "wait scene car_selection_scene", "seconds 1", "tap 0",
              "wait scene car_bg_selection_scene", "seconds 1"});
    }
    ~AppTest() {
        for (const std::string& line : loop_.journal().take())
            EXPECT_FALSE(line.starts_with("crash log")) << line;
    }
    void play(std::initializer_list<std::string> commands) {
        for (const std::string& command : commands) player_.command(command);
    }
    void enter(int level) {
        play({"tap " + std::to_string(level), "wait scene play_scene", "seconds 1", "tap play_bt",
              "seconds 1.1"});
    }
    DashwayPlayScene& race() const {
        return static_cast<PlayScene&>(*GameBase::CurrentGame().CurrentScene()).race();
    }

    Scope life_{nullptr};
    Loop loop_{{.device = {.application = engine::builtContent()}}};
    std::ostringstream out_;
    tools::Player player_{loop_, out_};
    const VMain app_;
};

TEST_F(AppTest, ADoubleTapOnBackGoesBackByOneScreen) {
    play({"tap 0", "wait scene level_selection_scene", "seconds 1"});
    play({"tap 70 70", "wait scene car_bg_selection_scene", "tap 70 70", "seconds 1"});
    EXPECT_FALSE(GameBase::CurrentGame().IsMovePending());
    EXPECT_EQ(GameBase::CurrentGame().CurrentScene()->name(), "car_bg_selection_scene");
}

TEST_F(AppTest, ADoubleTapOnALevelDoesNothingOnTheRoad) {
    GameScore::Instance().LevelScoreDictionary().set(1, 0);
    GameScore::Instance().LevelScoreDictionary().set(2, 0);
    play({"tap 0", "wait scene level_selection_scene", "seconds 1"});
    int touches = 0;
    const Point card = player_.find("2")->boundsIn(loop_.stage()).centre();
    player_.tap(card);
    play({"wait scene play_scene"});
    Scope watching{nullptr};
    loop_.stage().touched.listen(watching, [&touches] { ++touches; });
    player_.tap(card);
    EXPECT_EQ(touches, 0);
    play({"seconds 0.5"});
    player_.tap(card);
    EXPECT_GT(touches, 0);
}

TEST_F(AppTest, AWinOnASlowPhoneOpensTheNextLevel) {
    play({"tap 0", "wait scene level_selection_scene", "seconds 1"});
    enter(0);
    player_.slow(40);
    tools::Driver(race()).drive(player_, 300);
    play({"wait scene level_selection_scene", "seconds 3"});
    enter(1);
}

TEST_F(AppTest, EveryRoadCanBeDriven) {
    const GameScore score = GameScore::Instance();
    for (int map = 1; map < 4; ++map) score.UnlockedMapsIndexes().push_back(map);
    for (int level = 0; level < 20; ++level) score.LevelScoreDictionary().set(level, 0);
    for (int map = 0; map < 4; ++map) {
        play({"tap " + std::to_string(map), "wait scene level_selection_scene", "seconds 1"});
        for (int level = 0; level < 5; ++level) {
            enter(level);
            tools::Driver(race()).drive(player_, 5);
            EXPECT_GT(race().obstacles()->ObstacleCount(), 0) << map << " " << level;
            play({"back", "wait scene level_selection_scene", "seconds 1"});
        }
        play({"tap back_button", "wait scene car_bg_selection_scene", "seconds 1"});
    }
}

}  // namespace
}  // namespace game
