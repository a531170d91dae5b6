#include <gtest/gtest.h>

#include <fstream>

#include "framework/start/GameLoader.h"
#include "framework/start/VelnorMain.h"
#include "framework/start/VelnorTiger.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::TestApp;
using support::TestGame;

/// Counts welcome ads that never come.
struct Welcome : NoAds {
    explicit Welcome(int& asked) : asked_(asked) {}
    bool IsAdmobSupported() const override { return true; }
    bool ShowInterstitialWelcomeAd() override { return ++asked_, false; }
    int& asked_;
};

struct Starts : testing::Test {
    support::TemporaryFolder folder;
    engine::Loop loop{{.device = {.manufacturer = "android", .application = folder.path}}};
    int asked = 0;

    Starts() {
        const Xml data = TestApp::dataXml();
        data.set("is_welcome_ad_enabled", "true");
        std::filesystem::copy(TestApp::folder(), folder.path, std::filesystem::copy_options::recursive);
        std::ofstream(folder.path / "data.xml") << data.print();
    }

    AppInput input() {
        return {
            .gameClass = [](const Xml& data,
                            GameInfo& info) { return std::make_shared<TestGame>(info, data); },
            .adWrapperClass = [this](const auto&, auto&, auto&) { return std::make_unique<Welcome>(asked); }};
    }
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
    EXPECT_GT(seconds, 0.75);
    EXPECT_LT(seconds, 3);
    int failed = 0;
    for (const std::string& line : loop.journal().take())
        failed += line.find("welcome_ad") != std::string::npos;
    EXPECT_EQ(failed, 1);
}

TEST(Start, WithoutDataXmlTheAppEndsWithAFailure) {
    support::TemporaryFolder empty;
    engine::Loop loop{{.device = {.application = empty.path}}};
    GameLoader loader(TestApp::input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    for (int i = 0; i < 120 && !loop.over(); ++i) loop.round();
    EXPECT_TRUE(loop.over());
    EXPECT_EQ(loop.status(), 1);
}

TEST(Start, TheBackKeyEndsTheSplash) {
    engine::Loop loop{{.device = {.application = TestApp::folder()}}};
    GameLoader loader(TestApp::input(), 1, {}, Orientation::portait, AppDevelopers::VELNOR);
    loop.key({.code = Key::back});
    loop.round();
    EXPECT_TRUE(loop.over());
    EXPECT_EQ(loop.status(), 0);
}

TEST(Errors, AreReportedFiveTimesAndLostGraphicsTwice) {
    engine::Loop loop{{.device = {.manufacturer = "android"}}};
    VelnorMain main;
    const auto reports = [&loop](std::initializer_list<const char*> errors) {
        for (const char* message : errors) runGuarded([message] { throw Error(message); });
        int count = 0;
        for (const std::string& line : loop.journal().take())
            count += line.find("AppError") != std::string::npos;
        return count;
    };
    EXPECT_EQ(reports({"#3672 a", "#3672 b", "#3672 c", "#3672 d"}), 2);
    EXPECT_EQ(reports({"x", "y", "z", "too much", "and more"}), 3);
}

}  // namespace
}  // namespace game
