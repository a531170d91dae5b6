/*
 * Works the settings dialog with taps and drags and checks that switches, sliders, saved volumes
 * and the sound being played agree. The fixture sets both volumes to 0.7 and opens the dialog, so
 * tests start with it on the screen. A drag is made in two halves, hold() and lift(), because some
 * changes show while the finger is down and others are saved only when it goes up. The last test
 * uses a scene that has the icon but no dialog.
 */
#include "framework/screens/scenes/icons/SettingsDialog.h"

#include "framework/stage/widgets/Slider.h"
#include "tests/support/DialogsApp.h"

namespace game {
namespace {

constexpr const char* GARDEN = R"(
    <icons_control><settings_dialog file="alone.png" width="90" height="90"/></icons_control>
    <settings_dialog spritesheet_path="dialogs" mode="relative">
        <object name="board" x="0" y="0" width="600" height="400"/>
        <object name="music" on_file="alone.png" off_file="flags/de.png" x="10" y="10" width="90" height="90"/>
        <object name="music_slider" x="140" y="20" width="400" height="60"/>
        <object name="sound" on_file="flags/en_gb.png" off_file="flags/en.png" x="10" y="150" width="90" height="90"/>
        <object name="sound_slider" x="140" y="160" width="400" height="60"/>
        <object name="rate_us" is_ios="true" file="alone.png" x="10" y="300" width="90" height="90"/>
    </settings_dialog>)";
constexpr double TRACK = 400;  // the picture's width

struct Settings : testing::Test {
    Settings() {
        // The volumes are set before the dialog opens, so its sliders start from them.
        setting.SetMusicVolumeScale(0.7);
        setting.SetSoundVolumeScale(0.7);
        app.tap("settings_dialog");
    }
    Slider& slider(const std::string& of) { return dynamic_cast<Slider&>(*app.player.find(of + "_slider")); }
    TexturePtr picture(const std::string& of) { return dynamic_cast<Image&>(*app.player.find(of)).texture(); }
    // Presses at 0.9 of the track, 360 of 400, and drags to the value. The finger stays down, so
    // the caller decides when to lift it.
    void hold(const std::string& of, double value) {
        app.player.press(slider(of).toGlobal({TRACK * 0.9, 30}));
        app.player.move(slider(of).toGlobal({TRACK * value, 30}));
    }

    support::DialogsApp app{GARDEN};
    // Has to be declared after the app, from which it is initialised.
    AppSetting& setting = app.info->setting();
};

TEST_F(Settings, ADoubleTapSwitchesOnce) {
    const Point music = app.player.find("music")->boundsIn(app.loop.stage()).centre();
    // If both taps counted, the music would be off and on again, and the check would fail.
    for (int half = 0; half < 2; ++half) app.player.tap(music), app.player.rounds(6);
    EXPECT_FALSE(setting.isMusicOn());
}

TEST_F(Settings, SwitchAndSliderFollowEachOther) {
    const struct {
        std::string name;
        bool (AppSetting::*isOn)() const;
        double (AppSetting::*volume)() const;
    } rows[] = {{"music", &AppSetting::isMusicOn, &AppSetting::MusicVolumeScale},
                {"sound", &AppSetting::isSoundOn, &AppSetting::SoundVolumeScale}};
    for (const auto& [name, isOn, volume] : rows) {
        SCOPED_TRACE(name);
        const TexturePtr on = picture(name);
        EXPECT_NEAR(slider(name).value(), 0.7, 1e-9);
        // Empties the journal, so the later comparison with "" covers only the drag.
        app.events();

        // So close to the left end, 16 of 400, the slider counts as off. The saved volume stays at
        // 0.7, for the switch to return to.
        hold(name, 0.04);
        app.player.lift();
        EXPECT_FALSE((setting.*isOn)());
        EXPECT_EQ((setting.*volume)(), 0.7);
        EXPECT_NE(picture(name), on);
        EXPECT_EQ(app.events(), "");

        // The first tap switches on and brings the slider back to 0.7; the second switches off and
        // sends it to 0.
        app.tap(name);
        EXPECT_NEAR(slider(name).value(), 0.7, 1e-9);
        app.tap(name);
        EXPECT_EQ(slider(name).value(), 0);

        // With the finger still down, the switch and its picture follow at once, but the saved
        // volume changes only on lifting.
        hold(name, 0.4);
        EXPECT_TRUE((setting.*isOn)());
        EXPECT_EQ(picture(name), on);
        EXPECT_EQ((setting.*volume)(), 0.7);
        app.player.lift();
        EXPECT_NEAR((setting.*volume)(), 0.4, 1e-9);
    }
}

TEST_F(Settings, TheMusicFollowsTheFinger) {
    const auto playing = [this] {
        // Clears earlier output, so each call sees only its own answer.
        app.out.str("");
        app.player.command("sounds");
        return app.out.str();
    };
    // The track plays at 0.5 of full volume, so 0.4 on the slider is heard as 0.4 * 0.5 = 20%.
    hold("music", 0.4);
    EXPECT_NE(playing().find("volume 20%"), std::string::npos) << playing();  // of the track's 0.5
    app.player.move(slider("music").toGlobal({-20, 30}));
    EXPECT_EQ(playing().find("music"), std::string::npos) << playing();

    app.player.move(slider("music").toGlobal({TRACK * 0.8, 30}));
    // The dialog is closed in the middle of a drag. What is heard afterwards must match the saved
    // volume, whichever value that is, so the expected percentage is worked out from the setting.
    app.game->scene(support::TestGame::garden).SettingsPopup()->CloseDialog();
    app.run(0.1);
    const int percent = static_cast<int>(setting.MusicVolumeScale() * 50 + 0.5);
    EXPECT_NE(playing().find("volume " + std::to_string(percent) + "%"), std::string::npos) << playing();
}

TEST_F(Settings, StandsInTheMiddleAndClosesByATapBesideIt) {
    // The second round shows that closing leaves the dialog fit to be opened again in the same
    // place, the middle of a 768 by 1280 stage.
    for (int opening = 0; opening < 2; ++opening) {
        const Rect board = app.player.find("board")->boundsIn(app.loop.stage());
        EXPECT_EQ(board.centre().x, 384);
        EXPECT_EQ(board.centre().y, 640);
        EXPECT_FALSE(app.shows("rate_us"));  // of another platform
        // Ten units inside the corner still belongs to the board, so the dialog stays; the tap
        // further down is beside it and closes it.
        app.player.tap(Point{board.right() - 10, board.bottom() - 10});
        EXPECT_TRUE(app.shows("board"));
        app.player.tap(Point{384, 1100});
        EXPECT_FALSE(app.shows("board") || app.shows("music"));
        app.run(1);
        app.tap("settings_dialog");
    }
    // The loop ends with the dialog open, so this shows that leaving the scene closes it too.
    app.visit(support::TestGame::word);
    EXPECT_FALSE(app.game->scene(support::TestGame::garden).SettingsPopup()->IsActive());
}

TEST_F(Settings, TheBackKeyClosesItBeforeItLeaves) {
    // Both presses return false, so only the state tells them apart: the first closes the dialog
    // and starts no move, the second leaves the scene.
    EXPECT_FALSE(app.game->BackButtonHandler());
    EXPECT_FALSE(app.shows("board") || app.game->IsMovePending());
    EXPECT_FALSE(app.game->BackButtonHandler());
    EXPECT_TRUE(app.game->IsMovePending());
}

TEST(SettingsIcon, OnlyClicksOnASceneWithoutTheDialog) {
    support::DialogsApp app(
        "<icons_control><settings_dialog file='alone.png' width='90' height='90'/></icons_control>");
    app.tap("settings_dialog");
    // The whole journal is compared, so the click must be reported and nothing else may happen.
    EXPECT_EQ(app.events(), "event button id=settings\n");
}

}  // namespace
}  // namespace game
