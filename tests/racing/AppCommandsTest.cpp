#include "tools/play/AppCommands.h"

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace game {
namespace {

TEST(AppCommands, FollowTheScenes) {
    support::GameApp app;
    app.start();
    std::ostringstream out;
    tools::Player player(app.loop, out);
    tools::teachApp(player);
    player.command("scene");
    app.game->LoadNextScene();
    player.command("scene");
    player.command("wait scene garden_scene 5");
    player.command("scene");
    EXPECT_EQ(out.str(), "start_scene\nnone\ngarden_scene\n");
    EXPECT_THROW(player.command("wait scene word_scene 1"), Error);
    out.str("");
    player.command("globals");
    EXPECT_NE(out.str().find("GameUtilsLoaded: true\n"), std::string::npos) << out.str();
    EXPECT_NE(out.str().find("GameUtils: an object\n"), std::string::npos) << out.str();
    out.str("");
    player.command("globals GameUtilsLoaded");
    player.command("globals nothing");
    EXPECT_EQ(out.str(), "true\nnull\n");
}

}  // namespace
}  // namespace game
