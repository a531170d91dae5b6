#include "framework/base/services/FirebaseWrapper.h"

#include <gtest/gtest.h>

#include "framework/base/services/AppOperatingSystems.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::TestApp;

TEST(Reports, GoOutOnPhonesOnly) {
    for (const bool isPhone : {true, false}) {
        TestApp app({.manufacturer = isPhone ? "android" : "linux"});
        GlobalGameInfo& info = GameInfo::gloablGameInfo();
        info.ReportEvent("button");
        info.ReportRewardedVideoStart("shop");
        info.flurry().SetCurrentScreen("start_scene");
        info.flurry().SetCurrentScreen();
        FirebaseWrapper::LogError("RateUsControlUrl", "no page");
        std::vector<std::string> expected;
        if (isPhone) {
            expected = {"event button id=empty", "event rewarded_video_start id=shop",
                        "event screen_view screen_name=start_scene",
                        "event screen_view screen_name=start_scene", "event AppError message="};
        }
        expected.push_back("crash log AppError: null");
        EXPECT_EQ(app.loop.journal().take(), expected);
    }
}

TEST(RemoteConfig, IsThereOnceAndEmpty) {
    EXPECT_THROW(FirebaseRemoteConfigWrapper::instance(), Error);
    TestApp app;
    EXPECT_EQ(FirebaseRemoteConfigWrapper::instance().GetStringValue("colour"), "");
    EXPECT_THROW(FirebaseRemoteConfigWrapper(), Error);
}

TEST(Reports, ADebuggerStopsAtAnError) {
    TestApp app({.debugger = true});
    EXPECT_THROW(FirebaseWrapper::LogError("id", "what went wrong"), Error);
}

TEST(RatePrompt, WaitsForItsConditions) {
    TestApp app({.manufacturer = "android"});
    RateWrapper& rate = RateWrapper::instance();
    rate.ReportAchievement(9);
    EXPECT_FALSE(rate.Show(false)) << "not configured";

    rate.Init(Xml::parse(
        "<in_app_rate days_until_prompt='2' launches_until_prompt='1' achievements_until_prompt='3'>"
        "<rate_label text='Yes!'/></in_app_rate>"));
    rate.ReportAchievement(2);
    app.loop.advanceWallClock(3 * 24 * 3600);
    EXPECT_FALSE(rate.ShowConditionsMet());
    rate.ReportAchievement(1);
    app.loop.journal().take();
    EXPECT_TRUE(rate.Show(true));
    EXPECT_EQ(app.loop.journal().take(),
              (std::vector<std::string>{
                  "event app_rater_shown id=empty",
                  "review prompt for org.example.toys: Yes! / No, thanks / Remind me later"}));
    EXPECT_FALSE(rate.Show(true)) << "counts anew";
}

TEST(OperatingSystemInfo, StoreLinksComeFromTheDataFile) {
    const struct {
        const char *attributes, *site, *share;
    } cases[] = {
        {"free_ad_link='a' default_link='b'", "a", "a"},
        {"free_ad_link='' default_link='b' share_link='s'", "b", "s"},
        {"free_ad_link=''", "", ""},
    };
    TestApp app;
    for (const auto& [attributes, site, share] : cases) {
        const OperatingSystemInfo info(
            Xml::parse("<ios><app_site " + std::string(attributes) + "/><admob/></ios>"), "");
        EXPECT_EQ(info.appSite.value_or(""), site);
        EXPECT_EQ(info.appShareLink.value_or(""), share);
        EXPECT_FALSE(info.adMobRewardedVideoId);
        EXPECT_EQ(info.HasApplicationId(), *site != '\0');
    }
}

TEST(Platforms, APageNamesTheStoreOfItsPhoneAndIsNone) {
    const struct {
        const char* manufacturer;
        bool isPhone, hasApplesStore;
    } cases[] = {{"ios", true, true},
                 {"android", true, false},
                 {"linux", false, false},
                 {"browser", false, false},
                 {"apple browser", false, true}};
    for (const auto& [manufacturer, isPhone, hasApplesStore] : cases) {
        const TestApp app({.manufacturer = manufacturer});
        const AppOperatingSystems systems(Xml::parse("<os_info><android/><ios/></os_info>"));
        EXPECT_EQ(systems.isMobileDevice(), isPhone) << manufacturer;
        EXPECT_EQ(systems.curreOperatingSystem(), hasApplesStore ? systems.ios() : systems.android())
            << manufacturer;
    }
}

TEST(Platforms, ElementsOfTheOtherOneGo) {
    for (const bool isIOS : {true, false}) {
        support::TestApp app({.manufacturer = isIOS ? "ios" : "linux"});
        const Xml settings = Xml::parse("<s><a is_ios='true'/><b is_ios='false'/><c is_ios='True'/><d/></s>");
        Utils::RemovePlatformSpecificElements(settings);
        std::string left;
        for (const Xml& child : settings.children()) left += child.name();
        EXPECT_EQ(left, isIOS ? "ad" : "bcd");
    }
}

}  // namespace
}  // namespace game
