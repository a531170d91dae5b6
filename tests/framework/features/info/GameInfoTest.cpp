/*
 * Checks how the app-wide GameInfo is built from a device, a stage size and the XML game data, and
 * what it answers afterwards. A TestApp makes the whole app for one case and registers the
 * instance that GameInfo::Instance() returns, so a case must ask its questions while its TestApp
 * is alive. Some tests hand TestApp a function that edits the data before the build, which is how
 * broken or extended data gets in. Failures in the build are expected as Error thrown from the
 * constructor.
 */
#include "framework/features/info/GameInfo.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::TestApp;

TEST(GameInfo, KnowsItsDevice) {
    // The platform is read out of a longer text and regardless of case: "IOS 17" counts as iOS and
    // "linux" as neither system.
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
        // The scales are measured against a stage of 768 by 1280: 1080 / 768 = 1.40625 and 1920 /
        // 1280 = 1.5. The common scale is the smaller of the two, so content fits in both
        // directions.
        EXPECT_EQ(info.scaleX(), 1.40625);
        EXPECT_EQ(info.scaleY(), 1.5);
        EXPECT_EQ(info.scale(), 1.40625);
        EXPECT_EQ(info.appOperatingSystemInfo()->ApplicationId(), isIOS ? "100" : "org.example.toys");
    }
    // The last TestApp ended with the loop body, and the registration must end with it; after that
    // the global accessor throws instead of handing out a dead object.
    EXPECT_FALSE(GameInfo::Exists());
    EXPECT_THROW(GameInfo::gloablGameInfo(), Error);
}

TEST(GameInfo, ADataFileWithoutWhatIsNeededIsNamed) {
    for (const char* child : {"os_info", "languages", "global_sounds"}) {
        try {
            // The constructor has to throw here, since reaching FAIL() means the missing element
            // went unnoticed. The message must contain the element's name.
            TestApp app({}, [child](const Xml& data) { data.child(child).remove(); });
            FAIL() << child;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(child), std::string::npos) << error.what();
        }
        // A build that throws halfway must leave no instance registered, or the next round would
        // start with a stale one.
        EXPECT_FALSE(GameInfo::Exists());
    }
    // Unknown children are refused as well as missing ones, both directly in os_info and inside
    // the entry of one system.
    EXPECT_THROW(TestApp({}, [](const Xml& data) { data.child("os_info").add("palm"); }), Error);
    EXPECT_THROW(TestApp({}, [](const Xml& data) { data.child("os_info").child("ios").add("x"); }), Error);
}

TEST(GameInfo, AdsMayBeMissingOnOneSystemOnly) {
    const auto build = [](const char* manufacturer) {
        // GameInfo is built directly here, with an empty AppInput, so that no ad wrapper is
        // supplied. iOS accepts that and runs without ads; Android refuses to start.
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
    // The temporary TestApp lives until the end of the full expression, so info is still valid
    // during the call. The gate needs both iOS and a parents_control element: Android with the
    // element and iOS without it answer false.
    EXPECT_TRUE(TestApp({.manufacturer = "ios"}, withGate).info->IsShopParentalControlled());
    EXPECT_FALSE(TestApp({.manufacturer = "android"}, withGate).info->IsShopParentalControlled());
    EXPECT_FALSE(TestApp({.manufacturer = "ios"}).info->IsShopParentalControlled());
}

TEST(GameInfo, AStageThatLiesAcrossIsReported) {
    const struct {
        const char* manufacturer;
        // The whole journal is compared, so an extra entry fails the test just as a missing one
        // does.
        std::vector<std::string> journal;
    } cases[] = {{"android", {"crash log AppError: null"}}, {"linux", {}}};
    for (const auto& [manufacturer, journal] : cases) {
        TestApp app({.manufacturer = manufacturer, .stageWidth = 1920, .stageHeight = 1080});
        EXPECT_EQ(app.loop.journal().take(), journal) << "no event: the app is not built yet";
    }
}

TEST(RewardedVideo, PaysAtOnceAwayFromPhones) {
    for (const bool isPhone : {true, false}) {
        TestApp app({.manufacturer = isPhone ? "android" : "linux"});
        int paid = 0;
        // The return value tells whether the reward was paid at once: linux returns true with one
        // payment, Android returns false and has paid nothing yet.
        EXPECT_EQ(app.info->ShowRewardedVideo(app.scope, [&paid] { ++paid; }), !isPhone);
        EXPECT_EQ(paid, isPhone ? 0 : 1);
    }
}

TEST(GameInfo, ListenersHearTheLevel) {
    struct Listener : ExtendedGameInfo {
        explicit Listener(unsigned id) : id_(id) {}
        unsigned id() const override { return id_; }
        void LevelSelected(const std::string& challengeId, unsigned levelId) override {
            heard = challengeId + " " + std::to_string(levelId);
        }
        unsigned id_;
        std::string heard;
    };
    TestApp app;
    const auto first = std::make_shared<Listener>(app.info->getUniqueGameExtendedInfoId());
    app.info->AddGameExtraInfo(first);
    EXPECT_THROW(app.info->AddGameExtraInfo(std::make_shared<Listener>(0)), Error);
    // The challenge must be set before the level, because LevelId() notifies the listeners with
    // the challenge it finds. The text "12" reaches them as the number 12.
    app.info->challengeId = "desert";
    app.info->LevelId("12");
    EXPECT_EQ(first->heard, "desert 12");
}

}  // namespace
}  // namespace game
