#include "framework/state/GameInfo.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::TestApp;

TEST(GameInfo, KnowsItsDevice) {
    const struct {
        const char* manufacturer;
        bool isAndroid, isIOS;
    } cases[] = {{"Acme Android", true, false}, {"IOS 17", false, true}, {"linux", false, false}};
    for (const auto& [manufacturer, isAndroid, isIOS] : cases) {
        TestApp app({.manufacturer = manufacturer, .stageWidth = 1080, .stageHeight = 1920});
        const GameInfo& info = GameInfo::Instance();
        EXPECT_EQ(info.isAndroid(), isAndroid);
        EXPECT_EQ(info.isIOS(), isIOS);
        EXPECT_EQ(info.isAdsEnabled(), isAndroid || isIOS);
        EXPECT_EQ(info.scaleX(), 1.40625);
        EXPECT_EQ(info.scaleY(), 1.5);
        EXPECT_EQ(info.scale(), 1.40625);
        EXPECT_EQ(info.appOperatingSystemInfo()->ApplicationId(), isIOS ? "100" : "org.example.toys");
    }
    EXPECT_FALSE(GameInfo::Exists());
    EXPECT_THROW(GameInfo::gloablGameInfo(), Error);
}

TEST(GameInfo, ADataFileWithoutWhatIsNeededIsNamed) {
    for (const char* child : {"os_info", "languages", "global_sounds"}) {
        try {
            TestApp app({}, [child](const Xml& data) { data.child(child).remove(); });
            FAIL() << child;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(child), std::string::npos) << error.what();
        }
        EXPECT_FALSE(GameInfo::Exists());
    }
    EXPECT_THROW(TestApp({}, [](const Xml& data) { data.child("os_info").add("palm"); }), Error);
    EXPECT_THROW(TestApp({}, [](const Xml& data) { data.child("os_info").child("ios").add("x"); }), Error);
}

TEST(GameInfo, AdsMayBeMissingOnOneSystemOnly) {
    const auto build = [](const char* manufacturer) {
        Loop loop({.device = {.manufacturer = manufacturer, .application = TestApp::folder()}});
        const GameInfo info(1, {}, TestApp::dataXml(), loop.stage(), AppInput{});
        EXPECT_FALSE(info.isAdsEnabled() || info.adWrapper());
    };
    EXPECT_NO_THROW(build("ios"));
    EXPECT_THROW(build("android"), Error);
}

TEST(GameInfo, TheGateIsBuiltBeforeTheStateIsWhole) {
    const auto withGate = [](const Xml& data) {
        data.add(
            Xml::parse("<parents_control><popup><answers_area cols_count='2' rows_count='3'/></popup>"
                       "</parents_control>"));
    };
    EXPECT_TRUE(TestApp({.manufacturer = "ios"}, withGate).info->IsShopParentalControlled());
    EXPECT_FALSE(TestApp({.manufacturer = "android"}, withGate).info->IsShopParentalControlled());
    EXPECT_FALSE(TestApp({.manufacturer = "ios"}).info->IsShopParentalControlled());
}

TEST(GameInfo, AStageThatLiesAcrossIsReported) {
    const struct {
        const char* manufacturer;
        std::vector<std::string> journal;
    } cases[] = {{"android", {"crash log AppError: null"}}, {"linux", {}}};
    for (const auto& [manufacturer, journal] : cases) {
        TestApp app({.manufacturer = manufacturer, .stageWidth = 1920, .stageHeight = 1080});
        EXPECT_EQ(app.loop.journal().take(), journal) << "no event: the app is not built yet";
    }
}

TEST(GameInfo, StoreLinksComeFromTheDataFile) {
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

TEST(GameInfo, LanguagesFallBack) {
    TestApp app;
    Assets& assets = app.info->assets();
    const AppLanguages languages(Xml::parse("<l><language name='DE' path='de' file='flags/de.png'/>"
                                            "<language name='en' path='en' file='flags/en.png'/></l>"),
                                 assets, "assets");
    const AppLanguages german(Xml::parse("<l><language name='de' path='de' file='flags/de.png'/></l>"),
                              assets, "assets");
    EXPECT_EQ(languages.Language("de").path, "assets/de");
    EXPECT_EQ(languages.Language("DE").language, "en");
    EXPECT_EQ(german.Language("fr").language, "de") << "without English, the first";
    EXPECT_EQ(&languages.NextLanguage(languages.Language("en")), &languages.Language("de"));
}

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

TEST(RewardedVideo, PaysAtOnceAwayFromPhones) {
    for (const bool isPhone : {true, false}) {
        TestApp app({.manufacturer = isPhone ? "android" : "linux"});
        int paid = 0;
        EXPECT_EQ(app.info->ShowRewardedVideo(app.scope, [&paid] { ++paid; }), !isPhone);
        EXPECT_EQ(paid, isPhone ? 0 : 1);
    }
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

}  // namespace
}  // namespace game
