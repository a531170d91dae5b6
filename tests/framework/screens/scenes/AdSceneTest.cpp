#include <gtest/gtest.h>

#include "framework/screens/standard/ActivityScene.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// Always has an ad, and counts.
struct CountingAds : NoAds {
    // The count goes up before it is returned, so the answer is true from the first call on.
    bool ShowInterstitialAd() override { return ++interstitials; }
    void ShowBannerAd(bool) override { isBannerShown = true; }
    void HideBannerAd() override { isBannerShown = false; }
    int interstitials = 0;
    bool isBannerShown = false;
};

// Does not own the ads: the factory below hands them over as a unique_ptr and keeps this address.
// Each app made with counting() sets it anew, so it speaks for the latest app.
CountingAds* theAds = nullptr;

AppInput counting() {
    AppInput input;
    input.adWrapperClass = [](const auto&, auto&, auto&) {
        auto ads = std::make_unique<CountingAds>();
        theAds = ads.get();
        return ads;
    };
    return input;
}

TEST(AdScene, ShowsAnInterstitialFromTheVisitAfterItsThreshold) {
    const struct {
        const char* manufacturer;
        int threshold;
        const char* expected;
        bool isReviewDue = false;
    } cases[] = {{"android", -1, "...."},
                 {"android", 0, "!!!!"},
                 {"android", 1, ".!!!"},
                 {"android", 0, "....", true},
                 {"linux", 0, "...."}};
    // A threshold of 1 wants ".!!!": the first visit passes without an ad and the next three have
    // one. With 0 the ads start at the first visit, with -1 they never come, and a due rating
    // request or a linux device keeps them away even at 0.
    for (const auto& [manufacturer, threshold, expected, isReviewDue] : cases) {
        const auto ask = [](const Xml& data) {
            data.add(Xml::parse("<game_utils><in_app_rate/></game_utils>"));
        };
        GameApp app({.manufacturer = manufacturer}, isReviewDue ? ask : GameApp::Change(), counting());
        app.start();
        const auto scene =
            CreateScene<AdScene>(9u, Xml::parse("<ad_scene/>"), *app.game, *app.info, 0u, threshold);
        scene->Load(app.scope, [] {});
        std::string shown;
        for (int visit = 0; visit < 4; ++visit) {
            // The counter runs on over all four visits, so only its change across AddSceneObjects
            // tells whether this visit had an ad.
            const int before = theAds->interstitials;
            scene->AddSceneObjects();
            shown += theAds->interstitials > before ? '!' : '.';
            EXPECT_EQ(scene->interstitialWasShown(), theAds->interstitials > before);
            scene->RemoveSceneObjects();
        }
        EXPECT_EQ(shown, expected) << manufacturer << " " << threshold;
    }
}

TEST(AdScene, HasItsBannerOnPhonesOnly) {
    for (const char* manufacturer : {"android", "linux"}) {
        GameApp app({.manufacturer = manufacturer}, {}, counting());
        app.start();
        const bool isPhone = app.info->isMobileDevice();
        const auto scene =
            CreateScene<AdScene>(9u, Xml::parse("<ad_scene><ad_banner/></ad_scene>"), *app.game, *app.info);
        EXPECT_EQ(scene->isBannerAvailable(), isPhone);
        scene->Load(app.scope, [] {});
        scene->AddSceneObjects();
        EXPECT_EQ(theAds->isBannerShown, isPhone);
        scene->UpdateAdBannerStatus(false);
        EXPECT_FALSE(theAds->isBannerShown);
        // Where isPhone is false, asking for the banner again must still leave it hidden.
        scene->UpdateAdBannerStatus(true);
        EXPECT_EQ(theAds->isBannerShown, isPhone);
        scene->RemoveSceneObjects();
        EXPECT_FALSE(theAds->isBannerShown);
    }
}

TEST(AdScene, WithoutAnAdServiceAGameThatWantsABannerOpensEachTime) {
    struct Toy : AnimationInterface {
        explicit Toy(const Xml&) : AnimationInterface("toy", ANIMATION_HAS_AD_BANNER) {}
        void Run() override {}
    };
    AppInput input;
    // The key is the same word as the id of the animation_activity in the XML below. Toy brings
    // the flag for the banner with it.
    input.activityTypes = {{"toy", MakeActivity<Toy>}};
    GameApp app({.manufacturer = "ios"}, {}, input);
    app.start();
    const auto scene = CreateScene<ActivityScene>(
        9u,
        Xml::parse(
            "<host><animation_activities><animation_activity id='toy'/></animation_activities></host>"),
        *app.game, *app.info, nullptr);
    // The second round shows that the banner is still available once the scene was closed and
    // loaded again.
    for (int visit = 0; visit < 2; ++visit) {
        scene->Load(app.scope, [] {});
        app.run(0.1);
        scene->AddSceneObjects();
        EXPECT_TRUE(scene->isAdBannerAvailable());
        scene->RemoveSceneObjects();
    }
}

}  // namespace
}  // namespace game
