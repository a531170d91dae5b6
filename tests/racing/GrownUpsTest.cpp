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
