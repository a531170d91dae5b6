#include "framework/features/hub/ActivitySelectionDialog.h"

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace game {
namespace {

TEST(ActivitySelectionDialog, GoesOnOrOpensAnActivity) {
    support::GameApp app;
    app.start();
    std::ostringstream out;
    tools::Player player(app.loop, out);
    ActivitySelectionDialog dialog(Xml::parse(R"(<popup spritesheet_path="choice">
        <object name="play" x="100" y="300" width="100" height="100"/>
        <object name="answer" activity_id="frog" x="300" y="300" width="100" height="100"/>
        </popup>)"),
                                   *app.game, support::TestGame::garden);
    int played = 0;
    dialog.ShowDialog(app.scope, [&played] { ++played; });
    for (const char* command : {"wait play", "seconds 1", "tap 700 1200", "tap play", "seconds 0.3"}) {
        player.command(command);
    }
    EXPECT_EQ(played, 0);
    app.run(0.3);
    EXPECT_EQ(played, 1);

    dialog.ShowDialog(app.scope, [&played] { ++played; });
    player.command("wait play");
    EXPECT_FALSE(app.game->BackButtonHandler()) << "the app stays";
    app.run(0.6);
    EXPECT_EQ(played, 2);

    dialog.ShowDialog(app.scope, nullptr);
    for (const char* command : {"wait answer", "seconds 1", "tap answer"}) player.command(command);
    EXPECT_TRUE(app.arrive(support::TestGame::garden));
    EXPECT_EQ(app.info->Globals()["SelectedActivityID"], Value("frog"));
}

TEST(ActivitySelectionDialog, MayAskOnlyWhichActivity) {
    support::GameApp app;
    app.start();
    std::ostringstream out;
    tools::Player player(app.loop, out);
    ActivitySelectionDialog dialog(Xml::parse(R"(<popup spritesheet_path="choice">
        <object name="answer" activity_id="frog" x="300" y="300" width="100" height="100"/>
        </popup>)"),
                                   *app.game, support::TestGame::garden);
    dialog.ShowDialog(app.scope, nullptr);
    player.command("wait answer");
    EXPECT_TRUE(player.find("answer"));
}

}  // namespace
}  // namespace game
