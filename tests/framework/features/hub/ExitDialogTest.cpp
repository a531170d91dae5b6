#include "framework/features/hub/ExitDialog.h"

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "tests/support/DialogsApp.h"

namespace game {
namespace {

using support::TestGame;

constexpr const char* BACK = R"(
    <icons_control><back_button file="alone.png" showExitDialog="true" width="90" height="90"/></icons_control>)";
constexpr const char* LAYOUT = R"(
    <exit_dialog spritesheet_path="dialogs">
        <object name="ok" x="200" y="500" width="100" height="100"/>
        <object name="cancel" x="400" y="500" width="100" height="100"/>
    </exit_dialog>)";

struct Exit : testing::Test {
    void ask() {
        ExitDialog::Show(
            app.scope, [this] { heard += app.events() + "left\n"; },
            [this] { heard += app.events() + "stayed\n"; });
    }

    support::DialogsApp app{BACK, LAYOUT};
    std::string heard;
};

TEST_F(Exit, TheHandlerRunsBeforeTheAnswerIsReported) {
    const struct {
        Point tap;
        std::string handler, event;
    } cases[] = {
        {{250, 550}, "left\n", "event exit_dialog id=ok\n"},
        {{450, 550}, "stayed\n", "event exit_dialog id=cancel\n"},
        {{700, 1000}, "stayed\n", ""},
    };
    for (const auto& [tap, handler, event] : cases) {
        heard = "";
        ask();
        app.run(1);
        ExitDialog::Show(app.scope, [] { ADD_FAILURE() << "the second caller is dropped"; });
        app.player.command("back");
        EXPECT_TRUE(ExitDialog::IsActive());
        app.player.tap(tap);
        EXPECT_EQ(heard, "event exit_dialog id=show\n" + handler);
        EXPECT_EQ(app.events(), event);
        EXPECT_FALSE(ExitDialog::IsActive());
        EXPECT_TRUE(app.game->HWClickEnabled);
    }
}

TEST_F(Exit, AChangeOfScreensTakesItAwayAndGivesTheKeyBack) {
    for (const double open : {1.0, 0.0}) {  // shown, and still loading
        ask();
        if (open > 0) app.run(open);
        app.loop.stage().removeChildren();
        app.run(1);
        EXPECT_FALSE(ExitDialog::IsActive());
        EXPECT_FALSE(app.shows("ok"));
        EXPECT_TRUE(app.game->HWClickEnabled);
        EXPECT_EQ(heard, "");
    }
}

TEST_F(Exit, APraiseIsSilentUnderTheQuestionAndItsEndIsStillTold) {
    SoundMngr& sounds = GameInfo::gloablGameInfo().soundMngr();
    bool isOver = false;
    const ChannelPtr praise = sounds.PlayFeedbackSound(app.scope, [&] { isOver = true; });
    ASSERT_TRUE(praise && praise->volume() > 0);
    ask();
    EXPECT_EQ(praise->volume(), 0);
    EXPECT_TRUE(app.waitFor([&] { return isOver; }));
}

TEST_F(Exit, OkLeavesAfterADoubleTapOnBack) {
    IconBaseControl& back = *app.game->CurrentScene()->GetControl("back_button");
    back.ButtonClicked();
    back.ButtonClicked();
    app.run(1);
    app.tap("ok");
    EXPECT_TRUE(app.arrive(TestGame::start));
}

TEST(ExitWithoutALayout, LeavesAtOnce) {
    support::DialogsApp app(BACK);
    app.tap("back_button");
    EXPECT_TRUE(app.arrive(TestGame::start));
    EXPECT_EQ(app.events().find("exit_dialog"), std::string::npos);
}

}  // namespace
}  // namespace game
