#include "framework/features/hub/ActivitySelectionDialog.h"

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace game {
namespace {

const std::string PLAY = R"(<object name="play" x="100" y="300" width="100" height="100"/>)";
const std::string ANSWER =
    R"(<object name="answer" activity_id="frog" x="300" y="300" width="100" height="100"/>)";

struct Choice : support::GameApp {
    explicit Choice(const std::string& objects) {
        start();
        dialog = std::make_unique<ActivitySelectionDialog>(
            Xml::parse("<popup spritesheet_path='choice'>" + objects + "</popup>"), *game,
            support::TestGame::garden);
    }

    std::ostringstream out;
    tools::Player player{loop, out};
    std::unique_ptr<ActivitySelectionDialog> dialog;
};

TEST(ActivitySelectionDialog, GoesOnOrOpensAnActivity) {
    Choice app(PLAY + ANSWER);
    int played = 0;
    app.dialog->ShowDialog(app.scope, [&played] { ++played; });
    for (const char* command : {"wait play", "seconds 1", "tap 700 1200", "tap play", "seconds 0.3"}) {
        app.player.command(command);
    }
    EXPECT_EQ(played, 0);
    app.run(0.3);
    EXPECT_EQ(played, 1);

    app.dialog->ShowDialog(app.scope, [&played] { ++played; });
    app.player.command("wait play");
    EXPECT_FALSE(app.game->BackButtonHandler()) << "the app stays";
    app.run(0.6);
    EXPECT_EQ(played, 2);

    app.dialog->ShowDialog(app.scope, nullptr);
    for (const char* command : {"wait answer", "seconds 1", "tap answer"}) app.player.command(command);
    EXPECT_TRUE(app.arrive(support::TestGame::garden));
    EXPECT_EQ(app.info->Globals()["SelectedActivityID"], Value("frog"));
}

TEST(ActivitySelectionDialog, MayAskOnlyWhichActivity) {
    Choice app(ANSWER);
    app.dialog->ShowDialog(app.scope, nullptr);
    app.player.command("wait answer");
    EXPECT_TRUE(app.player.find("answer"));
}

}  // namespace
}  // namespace game
