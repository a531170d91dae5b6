// The start screen's corner for grown-ups, in the app itself.
#include <gtest/gtest.h>

#include "engine/play/Player.h"
#include "framework/widgets/Slider.h"
#include "racing/App.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// One start of the app on a phone, up to its start screen.
struct Launch {
    explicit Launch(const std::filesystem::path& storage)
        : loop({.device = {.manufacturer = "android",
                           .application = support::TestApp::folder().parent_path() / "content",
                           .storage = storage}}) {
        loop.crashed.listen(life, [](const std::string& error) { ADD_FAILURE() << error; });
        player.waitFor("play_control");
        player.seconds(1);
    }
    void tap(std::string_view name) {
        player.tap(name);
        player.seconds(1);
    }
    Slider& slider(std::string_view name) { return dynamic_cast<Slider&>(*player.find(name)); }
    void slideToTheEnd(std::string_view name) {
        const Point middle = slider(name).boundsIn(loop.stage()).centre();
        player.press(middle);
        player.move({760, middle.y});
        player.lift();
    }

    Scope life{nullptr};
    Loop loop;
    std::ostringstream out;
    Player player{loop, out};
    const engine::App app = racingApp();
    const std::shared_ptr<void> running = app.start(loop);
};

TEST(GrownUps, VolumesAndLanguageHoldAfterARestart) {
    const support::TemporaryFolder storage;
    {
        Launch first(storage.path);
        first.tap("language");
        first.tap("flag_ja");
        first.tap("settings_dialog");
        EXPECT_LT(first.slider("music_slider").value(), 1);
        first.slideToTheEnd("music_slider");
        first.slideToTheEnd("sound_slider");
    }
    Launch second(storage.path);
    EXPECT_EQ(GameInfo::Instance().setting().language().language, "ja");
    second.tap("settings_dialog");
    EXPECT_EQ(second.slider("music_slider").value(), 1);
    EXPECT_EQ(second.slider("sound_slider").value(), 1);
}

TEST(GrownUps, SendARatingWithFeedback) {
    Launch app({});
    for (const char* name : {"settings_dialog", "rate_us", "star_2"}) app.tap(name);
    app.player.seconds(1.2);
    app.loop.key({.text = "More dinosaurs, please!"});
    app.player.rounds(2);
    app.loop.journal().take();
    app.tap("submit");
    EXPECT_EQ(app.loop.journal().take(),
              std::vector<std::string>{"event rate_us feedback=More dinosaurs, please!"});
    app.player.seconds(1.5);
    app.tap("music");  // the settings listen again
    EXPECT_FALSE(GameInfo::Instance().setting().isMusicOn());
}

}  // namespace
}  // namespace game
