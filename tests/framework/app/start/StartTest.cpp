/*
 * Runs whole apps on a simulated loop and checks how they start, wait and end. The fixture's tests
 * work on a temporary copy of the tests' app with welcome ads switched on, and their ad wrapper
 * counts its requests back into the fixture. A GameLoader built after the loop starts the app,
 * rounds move time forward, and the outcome is read from the loader's root, the loop's status and
 * the journal. The later tests build a loop of their own for broken data, screen shapes, the back
 * key and repeated errors.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/host/Words.h"
#include "framework/app/splash/VelnorMain.h"
#include "framework/app/splash/VelnorTiger.h"
#include "framework/app/start/GameLoader.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::TestApp;
using support::TestGame;

/// Counts welcome ads; the given one comes.
struct Welcome : NoAds {
    // With comes at 0 no ad comes, because the first request already counts as 1.
    Welcome(int& asked, int comes) : asked_(asked), comes_(comes) {}
    bool IsAdmobSupported() const override { return true; }
    bool ShowInterstitialWelcomeAd() override { return ++asked_ == comes_; }
    // A reference into the fixture, since the wrapper belongs to the app and the test reads the
    // count from outside.
    int& asked_;
    int comes_;
};

struct Starts : testing::Test {
    // Declared before the loop, whose options take its path, and so removed only after the loop
    // has gone.
    support::TemporaryFolder folder;
    engine::Loop loop{{.device = {.manufacturer = "android", .application = folder.path}}};
    int asked = 0, comes = 0;

    Starts() {
        const Xml data = TestApp::dataXml();
        data.set("is_welcome_ad_enabled", "true");
        // The copy has to come before the stream: without an overwrite option it fails on a file
        // that already exists, while the stream replaces one.
        std::filesystem::copy(TestApp::folder(), folder.path, std::filesystem::copy_options::recursive);
        std::ofstream(folder.path / "data.xml") << data.print();
    }

    AppInput input() {
        return {.gameClass = [](const Xml& data,
                                GameInfo& info) { return std::make_shared<TestGame>(info, data); },
                .adWrapperClass = [this](const auto&, auto&,
                                         auto&) { return std::make_unique<Welcome>(asked, comes); }};
    }
    // Plays rounds of 0.05 s and returns the simulated time until the game has a current scene, 0
    // if it has one already. About 30 means that none came; an app that has ended stops the count
    // early.
    double secondsUntilShown(const GameRoot& root) {
        double seconds = 0;
        const auto shown = [&root] { return root.game() && root.game()->CurrentScene(); };
        for (; seconds < 30 && !shown() && !loop.over(); seconds += 0.05) loop.round(0.05);
        return seconds;
    }
};

TEST_F(Starts, TheFirstScreenComesWhenSplashAndGameAreReady) {
    // The tests' app has no splash of its own, so this brand's one ends at once.
    GameLoader loader(input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    const double seconds = secondsUntilShown(loader.root());
    EXPECT_EQ(asked, 6);  // welcome ads, 150 ms apart
    // Six requests have five gaps: 5 * 0.15 s = 0.75 s at the least.
    EXPECT_GT(seconds, 0.75);
    EXPECT_LT(seconds, 3);
    int failed = 0;
    for (const std::string& line : loop.journal().take())
        failed += line.find("welcome_ad") != std::string::npos;
    // The journal gets one line for the whole wait, not one for each of the six requests.
    EXPECT_EQ(failed, 1);
}

TEST_F(Starts, AReadyGameWaitsForTheSplash) {
    comes = 1;
    const std::filesystem::path splash = "assets/global/velnor_tiger";
    std::filesystem::copy(engine::builtContent() / splash, folder.path / splash);
    GameLoader loader(input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    // 60 * 0.05 s = 3 s, added again below: about 4.7 s more must pass although the game is ready.
    for (int i = 0; i < 60; ++i) loop.round(0.05);
    ASSERT_TRUE(loader.root().game() && loader.root().game()->IsGameReady());
    EXPECT_NEAR(3 + secondsUntilShown(loader.root()), 7.7, 0.4);
}

TEST_F(Starts, AWelcomeAdEndsTheWaiting) {
    comes = 2;
    GameLoader loader(input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    secondsUntilShown(loader.root());
    // The requests stop with the one that succeeds, so the count stays at the value of comes.
    EXPECT_EQ(asked, 2);
    std::string events;
    for (const std::string& line : loop.journal().take()) events += line + "\n";
    EXPECT_NE(events.find("succeed"), std::string::npos) << events;
}

TEST(Start, WithoutASoundDataXmlTheAppEndsWithAFailure) {
    const Xml data = TestApp::dataXml();
    // An empty parent means the root. Each case cuts from a copy, so what is missing in one case
    // is there in the next.
    const auto without = [&data](const char* parent, const char* child) {
        const Xml changed = data.copy();
        (*parent ? changed.child(parent) : changed).child(child).remove();
        return changed.print();
    };
    const Xml withoutBonuses = data.copy();  // the hub comes with the game, a moment after the rest
    withoutBonuses.add("game_utils").add("animation_activities");
    const std::string contents[] = {"",
                                    withoutBonuses.print(),
                                    "<game><os_info></game>",
                                    without("", "os_info"),
                                    without("", "languages"),
                                    without("global_sounds", "background_music"),
                                    without("global_sounds", "icon_click")};
    for (const std::string& content : contents) {
        support::TemporaryFolder folder;
        // The empty content stands for no file at all, not for an empty one.
        if (!content.empty()) std::ofstream(folder.path / "data.xml") << content;
        engine::Loop loop{{.device = {.application = folder.path}}};
        GameLoader loader(TestApp::input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
        for (int i = 0; i < 120 && !loop.over(); ++i) loop.round();
        EXPECT_TRUE(loop.over()) << content.substr(0, 500);
        EXPECT_EQ(loop.status(), 1);
    }
}

TEST(Start, TheStageStandsAsTheAppWants) {
    for (const Point& screen : {Point{720, 1280}, Point{1280, 720}}) {
        engine::Loop loop{
            {.device = {.stageWidth = screen.x, .stageHeight = screen.y, .application = TestApp::folder()}}};
        GameLoader upright(TestApp::input(), 1, {}, Orientation::portait);
        // No round has run, so the constructor itself has set the stage, whichever side of the
        // screen is longer.
        EXPECT_EQ(loop.stage().stageWidth(), 720);
        GameLoader wide(TestApp::input(), 1, {}, Orientation::landscape);
        EXPECT_EQ(loop.stage().stageWidth(), 1280);
    }
}

TEST(Start, TheBackKeyEndsTheSplash) {
    engine::Loop loop{{.device = {.application = TestApp::folder()}}};
    GameLoader loader(TestApp::input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    loop.key({.code = Key::back});
    loop.round();
    EXPECT_TRUE(loop.over());
    // Status 0 sets a wanted end apart from the 1 of a failed start.
    EXPECT_EQ(loop.status(), 0);
}

TEST(Errors, AreReportedFiveTimesAndLostGraphicsTwice) {
    engine::Loop loop{{.device = {.manufacturer = "android", .debugger = true}}};
    VelnorMain main;
    // Throws each message inside a guard of its own, so that one error doesn't keep the next from
    // being thrown. It counts only the reports since the last call, as take empties the journal.
    const auto reports = [&loop](std::initializer_list<const char*> errors) {
        for (const char* message : errors) runGuarded([message] { throw Error(message); });
        int count = 0;
        for (const std::string& line : loop.journal().take())
            count += line.find("AppError") != std::string::npos;
        return count;
    };
    EXPECT_EQ(reports({"#3672 a", "#3672 b", "#3672 c", "#3672 d"}), 2);
    // Two of the five reports are spent above, which leaves three for these five errors.
    EXPECT_EQ(reports({"x", "y", "z", "too much", "and more"}), 3);
}

}  // namespace
}  // namespace game
