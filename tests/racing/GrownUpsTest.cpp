// The start screen's corner for grown-ups, in the app itself.
#include "framework/stage/widgets/Slider.h"
#include "tests/support/RealApp.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

double Volume(const support::RealApp& app, const std::string& of) {
    return dynamic_cast<Slider&>(*app.shown(of + "_slider")).value();
}

TEST(GrownUps, VolumesAndLanguageHoldAfterARestart) {
    const support::TemporaryFolder storage;
    const support::RealApp::Setup phone{.device = {.manufacturer = "android", .storage = storage.path}};
    {
        support::RealApp first("", phone);
        first.play(
            {"tap language", "seconds 1", "tap flag_ja", "seconds 1", "tap settings_dialog", "seconds 1"});
        EXPECT_LT(Volume(first, "music"), 1);
        first.play({"drag music_slider 760,600", "drag sound_slider 760,600"});
    }
    support::RealApp second("", phone);
    EXPECT_EQ(GameInfo::Instance().setting().language().language, "ja");
    second.play({"tap settings_dialog", "seconds 1"});
    EXPECT_EQ(Volume(second, "music"), 1);
    EXPECT_EQ(Volume(second, "sound"), 1);
}

TEST(GrownUps, ChooseTheLanguageThatTheGamesSpeakAtOnce) {
    support::RealApp app("");
    const auto speaks = [&app](const std::string& words) {
        return app.waitFor(
            [&app, &words] {
                return std::ranges::any_of(app.loop.sounds().playing(), [&words](const auto& sound) {
                    return sound.first.find("assets/" + words) != std::string::npos;
                });
            },
            9);
    };
    for (const std::string flag : {"de", "ja"}) {
        app.play({"wait language", "tap language", "seconds 1", "tap flag_" + flag, "seconds 1"});
        GameInfo::Instance().soundMngr().PlayFeedbackSound();
        EXPECT_TRUE(speaks(flag + "/audio/praise")) << flag;
        app.open("new_cake");
        EXPECT_TRUE(speaks(flag + "/audio/make_fancy_cake")) << flag;
        app.play({"back"});
        EXPECT_TRUE(speaks(flag + "/audio/stop_playing")) << flag;
        app.open("tree");
        EXPECT_TRUE(speaks(flag + "/tree/")) << flag;
        app.open("numblaze_activity");
        EXPECT_TRUE(speaks(flag + "/math_bonus/number_")) << flag;
        app.open("colors_and_shapes_activity");
        app.player.seconds(8);
        for (const std::string cell : {"0", "1", "2", "3", "4", "5", "6", "7", "8"})
            if (app.shown("shape_" + cell) && app.shown("cell_" + cell))
                app.player.drag("shape_" + cell, "cell_" + cell);
        EXPECT_TRUE(speaks(flag + "/audio/")) << flag;
        app.leave();
        app.play({"back"});
    }
}

TEST(GrownUps, SendARatingWithFeedback) {
    support::RealApp app("");
    app.play({"tap settings_dialog", "seconds 1", "tap rate_us", "seconds 1", "tap star_2", "seconds 2.2"});
    app.loop.key({.text = "More dinosaurs, please!"});
    app.play({"rounds 1", "tap submit", "seconds 2.5"});
    EXPECT_EQ(app.events("rate_us feedback=More dinosaurs, please!"), 1);
    app.play({"tap music"});  // the settings listen again
    EXPECT_FALSE(GameInfo::Instance().setting().isMusicOn());
}

}  // namespace
}  // namespace game
