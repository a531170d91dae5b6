/*
 * Follows the banner for other apps along the lower edge of the stage, from loading its pictures
 * to opening a store. One of two apps is shown at a time, with two pictures taking turns; a touch
 * opens its store and brings in the other app. The banner comes and goes with the scenes: start
 * and garden have it, word does not. The tests identify what shows by comparing textures with the
 * loaded assets, so a missing texture also tells that a file is not loaded.
 */
#include "framework/features/promotion/VelnorBanner.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/services/StandIns.h"
#include "framework/features/promotion/StoreBadges.h"
#include "tests/support/PromotingApp.h"

namespace game {
namespace {

using support::PromotingApp;
using support::TestGame;

constexpr Point ON_BANNER = {100, 1200};

class VelnorBannerTest : public testing::Test {
protected:
    /// The name of the file that shows.
    static std::string picture(const PromotingApp& app) {
        // An image does not tell its file, so its texture is compared with those of the four
        // candidates. The result is empty when no banner shows or its picture is none of them.
        const auto image = std::dynamic_pointer_cast<Image>(app.shown("velnor_banner_picture"));
        for (const char* name : {"fox_memory_1", "fox_memory_2", "dino_jigsaw_1", "dino_jigsaw_2"})
            if (image && image->texture() == texture(app, name)) return name;
        return "";
    }
    // Null while the file is not loaded, which the tests use to see which app's pictures are in
    // memory.
    static TexturePtr texture(const PromotingApp& app, const std::string& name) {
        const Assets& assets = app.info->assets();
        return assets.Asset(assets.FindAssetIndex("velnor_banner/" + name + ".png", "velnor_banner"))
            ->texture();
    }
    /// Which of its two pictures shows in each half second of a new visit.
    static std::string turns(PromotingApp& app) {
        app.visit(TestGame::garden);
        // Starting a quarter second in puts the samples in the middle of the half seconds, at
        // 0.25, 0.75 and so on to 7.75, clear of the moments of change.
        app.run(0.25);
        std::string seen;
        // The dash keeps back() valid when no picture shows, and then stands in the result itself.
        for (int i = 0; i < 16; ++i, app.run(0.5)) seen += ("-" + picture(app)).back();
        return seen;
    }

    support::PromotingFolder folder;
};

TEST_F(VelnorBannerTest, ShowsTwoPicturesInTurnAlongTheLowerEdge) {
    PromotingApp app(folder, {.hasBanner = true});
    // The second picture shows in samples 2, 9 and 16, so it takes half a second and the first one
    // three seconds, after a short first turn of half a second.
    EXPECT_EQ(turns(app), "1211111121111112");
    const Rect place = app.shown("velnor_banner")->bounds();
    // The banner spans the width of 768 and ends at the lower edge: 1280 - 150 = 1130.
    EXPECT_EQ(std::tuple(place.x, place.y, place.width, place.height), std::tuple(0, 1130, 768, 150));
    for (unsigned visit = 0; visit < 8; ++visit) {
        app.visit(visit % 2 ? TestGame::garden : TestGame::start);
        EXPECT_TRUE(picture(app).ends_with("_1"));
        // The negations turn the pointers into truth values; they differ exactly when one of the
        // two textures is loaded.
        EXPECT_NE(!texture(app, "fox_memory_2"), !texture(app, "dino_jigsaw_2")) << "one app is loaded";
    }
    app.visit(TestGame::word);
    EXPECT_FALSE(app.shown("velnor_banner"));
}

TEST_F(VelnorBannerTest, ABrokenPictureLosesItsTurn) {
    // With the first picture of both apps broken, the second must fill the whole time, without
    // gaps where the first would have been.
    for (const char* name : {"fox_memory", "dino_jigsaw"})
        std::ofstream(folder.file("velnor_banner/" + std::string(name) + "_1.png")) << "broken";
    PromotingApp app(folder, {.hasBanner = true});
    EXPECT_EQ(turns(app), std::string(16, '2'));
}

TEST_F(VelnorBannerTest, ATouchOpensTheStoreAndBringsAnotherApp) {
    PromotingApp app(folder, {.hasBanner = true});
    const bool isFox = picture(app).starts_with("fox");
    // The store opens on the press, before the finger lifts. The 0.2 seconds also suffice to load
    // the other app's pictures.
    app.player.press(ON_BANNER);
    app.run(0.2);
    EXPECT_NE(app.told("open ").find(isFox ? "foxmemory" : "dinojigsaw"), std::string::npos);
    EXPECT_EQ(picture(app), isFox ? "dino_jigsaw_1" : "fox_memory_1");
    app.player.lift();
    // A refused link goes to the app that has moved in since, not to the one tapped first.
    app.loop.outsideStandIn()->refuseLinks = true;
    app.hold(ON_BANNER, 0.2);
    EXPECT_NE(app.told("refused ").find(isFox ? "dinojigsaw" : "foxmemory"), std::string::npos);
}

TEST_F(VelnorBannerTest, ALoadEndsWithTheBanner) {
    PromotingApp app(folder, {.hasBanner = true});
    const std::string next = picture(app).starts_with("fox") ? "dino_jigsaw_1" : "fox_memory_1";
    // A single round begins the change to the other app but leaves its load unfinished when the
    // banner is removed. The texture must not turn up later, yet the next visit shows the app that
    // was due.
    app.loop.press(ON_BANNER.x, ON_BANNER.y), app.loop.round();
    app.info->velnorBanner()->RemoveBanner();
    app.run(0.5);
    EXPECT_FALSE(texture(app, next));
    app.visit(TestGame::garden);
    EXPECT_EQ(picture(app), next);
}

TEST_F(VelnorBannerTest, GuardedItWantsAHoldWhileItListens) {
    PromotingApp app(folder, {.device = {.manufacturer = "ios"}, .hasBanner = true});
    app.hold(ON_BANNER, 2.5);  // the pictures change under the finger
    app.run(1);
    app.player.press(ON_BANNER);
    app.run(1);
    // Removing the listeners after one second must cancel the press, although the finger stays
    // down for three more.
    app.game->CurrentScene()->RemoveEventsListners();
    app.run(3);
    app.player.lift();
    EXPECT_EQ(app.told("open "), "");
    app.game->CurrentScene()->AddEventsListners();
    app.hold(ON_BANNER, 3.1);
    EXPECT_TRUE(app.told("open ").starts_with(IOS_APP_BASE_ADDR));
}

TEST_F(VelnorBannerTest, WearsTheBadgeOfItsLanguageAndPlatform) {
    const struct {
        const char *device, *language;
        double width;  // in the sheet, where all are 100 high
    } cases[] = {
        {"android", "de", 300}, {"android", "en-GB", 400}, {"ios", "de", 100}, {"ios", "en-GB", 200}};
    for (const auto& [device, language, width] : cases) {
        PromotingApp app(
            folder, {.device = {.manufacturer = device, .languages = {language}, .systemLanguage = language},
                     .hasBanner = true,
                     .badges = "velnor_banner/badges"});
        app.visit(TestGame::garden);
        const Rect badge = app.shown("store_badge")->boundsIn(app.loop.stage());
        // Badges are drawn at 0.7 of their size in the sheet, so a width of 300 gives 210. They
        // are centred on the stage at 768 / 2 = 384, with the top 50 above the banner's.
        EXPECT_NEAR(badge.width, width * 0.7, 0.01) << device << language;
        EXPECT_NEAR(badge.centre().x, 384, 0.01);
        EXPECT_EQ(badge.y, 1080);
        app.visit(TestGame::word);
        EXPECT_FALSE(app.info->storeBadges()->badgeImage()) << "released";
    }
}

}  // namespace
}  // namespace game
