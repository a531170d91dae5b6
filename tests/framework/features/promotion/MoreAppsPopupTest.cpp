/*
 * Drives the popup that promotes other apps, as a player would: by icons, by the back key and by
 * direct calls to ShowAd. It has two forms, a grid of app icons and a single large picture, and
 * its pictures load and unload with the scenes that need them. Each test makes a PromotingApp from
 * the fixture's folder, so files spoiled in that folder before the app is made are what the popup
 * loads. Opened stores are read back with told(), and time passes only through run(), rounds() and
 * the player's actions.
 */
#include "framework/features/promotion/MoreAppsPopup.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/services/StandIns.h"
#include "framework/features/promotion/AppsWeights.h"
#include "tests/support/Events.h"
#include "tests/support/PromotingApp.h"

namespace game {
namespace {

using support::PromotingApp;
using support::TestGame;

const Device IPHONE = {.manufacturer = "ios"};
const std::string ICON = "<more_apps file='alone.png' x='300' y='600' width='100' height='100'/>";
const std::string MANY =
    "<multiple_more_apps spritesheet_id='shapes' name='spot_' x='300' y='600' width='100' height='100'/>";
// The middle of the icon in both layouts above: 300 + 100 / 2 and 600 + 100 / 2.
constexpr Point ON_ICON = {350, 650};

class MoreAppsPopupTest : public testing::Test {
protected:
    /// The apps in the grid, by their numbers.
    static std::map<unsigned, DisplayPtr> icons(const PromotingApp& app) {
        // The icons are siblings of the touch area and carry their app number as tag; children
        // without a tag are decoration and are skipped. The map holds its own pointers, so it
        // stays usable when taps change the grid.
        std::map<unsigned, DisplayPtr> found;
        const auto& strip = dynamic_cast<Container&>(*app.shown("touch_area")->parent());
        for (const DisplayPtr& icon : strip.children())
            if (!icon->tag.missing()) found[static_cast<unsigned>(icon->tag.toWhole())] = icon;
        return found;
    }
    /// What the back key does, until it leaves the app.
    static std::string backKeys(PromotingApp& app) {
        std::string done;
        // A press that returns false was handled inside the app and is noted by its effect; true
        // means the app would be left, which ends the loop. The limit of 40 characters stops a key
        // that never gets there: alternating "show " and "close " reach 44 after eight presses.
        for (; done.size() < 40 && !app.game->BackButtonHandler(); app.run(0.2))
            done += app.popup().isAdActive() ? "show " : "close ";
        return done;
    }

    support::PromotingFolder folder;
};

TEST_F(MoreAppsPopupTest, FillsItsGridWithTenFavouredAppsAndLeavesTappedOnesOut) {
    PromotingApp app(folder, {.icons = MANY});
    const std::vector<unsigned> favoured = AppPriority::HighPriorityApps(app.info->appID());
    // The running app must not advertise itself, so it counts as gone from the start.
    std::set<unsigned> gone = {app.info->appID()};
    for (int showing = 0; showing < 4; ++showing) {
        app.player.tap("multiple_more_apps");
        const auto shown = icons(app);
        EXPECT_EQ(shown.size(), 15u);
        EXPECT_EQ(std::ranges::count_if(favoured, [&](unsigned id) { return shown.contains(id); }), 10);
        for (const unsigned id : gone) EXPECT_FALSE(shown.contains(id));

        // Tapping a favoured app is the harder case, since the next showing must still find ten
        // favoured ones without it.
        const unsigned tapped =
            *std::ranges::find_if(favoured, [&](unsigned id) { return shown.contains(id); });
        app.player.tap(shown.at(tapped)->name);
        EXPECT_EQ(app.told("open "), VelnorApps().App(tapped).AppAdLink(false));
        gone.insert(tapped);
        app.player.tap("exit");  // it has stayed open
        EXPECT_FALSE(app.shown("more_apps_popup"));
    }
}

TEST_F(MoreAppsPopupTest, BringsTappedAppsBackWhenTooFewAreLeft) {
    PromotingApp app(folder, {.device = IPHONE});
    for (int showing = 0; showing < 4; ++showing) {  // of some forty apps
        ASSERT_TRUE(app.popup().ShowAd(false, false, true));
        EXPECT_GE(icons(app).size(), 10u);
        // Tapping the whole grid uses up ten or more apps per showing, so by the fourth the
        // untapped ones run out and earlier ones must return. The loop walks over a copy of the
        // grid, which the taps cannot disturb.
        for (const auto& [id, icon] : icons(app)) app.player.tap(icon->name);
        app.popup().RemoveAd();
    }
}

TEST_F(MoreAppsPopupTest, HasMoreColumnsOnItsSide) {
    Loop loop({.device = {.stageWidth = 1280, .stageHeight = 768}});
    const MoreAppsLayout layout(loop.stage(), 1, 1);
    // Lying on its side the stage gets 3 rows of 6, which makes 18 places instead of the 15 seen
    // upright.
    EXPECT_EQ(std::pair(layout.grid.num_rows, layout.grid.num_cols), std::pair(3, 6));
}

TEST_F(MoreAppsPopupTest, TheBackKeyOpensItTwiceOrOnceButNeverBehindTheGate) {
    // The texts list the presses before the app is left: two openings as a rule, one in family
    // mode, none on iOS, where the gate stands.
    const std::pair<PromotingApp::Setup, const char*> cases[] = {
        {{}, "show close show close "}, {{.isFamilyMode = true}, "show close "}, {{.device = IPHONE}, ""}};
    for (const auto& [setup, keys] : cases) {
        PromotingApp app(folder, setup);
        EXPECT_EQ(backKeys(app), keys);
        // Going into play gives the back key its openings again, so the same sequence must follow.
        app.popup().PlayButtonClicked();
        EXPECT_EQ(backKeys(app), keys);
        app.popup().ShowAd(false, false, true);
        // A showing opened through an icon is not charged to the back key. In family mode the keys
        // then read "close show close ": the open popup is closed first and the one opening is
        // still available.
        EXPECT_TRUE(app.popup().ShowAd(true, true)) << "it shows, and stays an icon's showing";
        EXPECT_EQ(backKeys(app), std::string("close ") + keys);
    }
}

TEST_F(MoreAppsPopupTest, TheBackKeyWaitsForPicturesOnTheirWay) {
    PromotingApp app(folder, {.isFamilyMode = true});
    // True when the press would leave the app or the popup is open afterwards; false therefore
    // means that the press closed the popup or is waiting for pictures.
    const auto key = [&app] { return app.game->BackButtonHandler() || app.popup().isAdActive(); };
    app.visit(TestGame::garden);
    app.visit(TestGame::start);
    ASSERT_FALSE(app.popup().isLoadCompleted());
    EXPECT_FALSE(key());
    // The earlier press is remembered: the popup opens by itself once its pictures have arrived,
    // without another key.
    app.run(0.5);
    EXPECT_TRUE(app.popup().isAdActive());
    EXPECT_FALSE(key());
    EXPECT_TRUE(key()) << "it opens once only";

    app.run(0.5);
    app.popup().ShowAd(false, true);
    EXPECT_FALSE(key());
    EXPECT_FALSE(key()) << "the next large picture is on its way";
    app.run(0.5);
    EXPECT_TRUE(app.shown("large_popup"));
    // The waiting press must neither be lost nor end the app.
    EXPECT_FALSE(app.loop.over());
}

TEST_F(MoreAppsPopupTest, ATappedLargePictureGivesWayToAnother) {
    PromotingApp app(
        folder,
        {.device = {.manufacturer = "android", .languages = {"es"}}, .icons = ICON, .isFamilyMode = true});
    std::set<std::string> pages;
    for (int showing = 0; showing < 6; ++showing) {
        app.player.tap("more_apps");
        // Both events must come last and in this order, the button before the showing it causes.
        EXPECT_TRUE(
            support::takeEvents(app.loop).ends_with("button id=more_apps; velnor_ad_on_exit id=popup; "));
        EXPECT_TRUE(app.shown("store_badge"));
        app.player.tap("large_popup");
        EXPECT_FALSE(app.popup().isAdActive());
        const std::string page = app.told("open ");
        EXPECT_FALSE(page.empty() || page.ends_with(".full")) << "Spanish phones get the free edition";
        pages.insert(page);
    }
    // Six different pages in six showings prove that a tapped app is not offered again straight
    // away.
    EXPECT_EQ(pages.size(), 6u);
}

TEST_F(MoreAppsPopupTest, ATapJustBesideTheCloseButtonOpensNoStore) {
    PromotingApp app(folder, {.isFamilyMode = true});
    ASSERT_TRUE(app.popup().ShowAd(true, true) && app.shown("large_popup"));
    app.run(1);
    // The point is within the button's width but 27 below its lower edge. A near miss like this
    // closes the popup and must not count as a tap on the picture.
    app.player.tap(Point{655, 170});  // the button ends at 681, 143
    EXPECT_FALSE(app.popup().isAdActive());
    EXPECT_EQ(app.told("open "), "");
}

TEST_F(MoreAppsPopupTest, LoadsWithTheScenesThatUseItAndStopsWithThem) {
    PromotingApp app(folder, {.isFamilyMode = true});
    MoreAppsPopup& popup = app.popup();
    popup.ShowAd(false, true);
    app.visit(TestGame::garden);
    EXPECT_FALSE(popup.isAdActive() || popup.isLoadCompleted());
    for (int rounds = 0; rounds < 14; ++rounds) {  // cut short at every step
        // The load is cut off after 0 to 13 rounds, so the interruption falls in a different step
        // each time. Showing must succeed exactly when loading is complete.
        popup.LoadCriticalAssets(
            app.scope, [&popup] { popup.LoadRemainingAssets(); }, false);
        app.player.rounds(rounds);
        EXPECT_EQ(popup.ShowAd(false, true), popup.isLoadCompleted());
        app.scope.end();
        popup.RemoveAd();
        popup.Unload();
        // Odd passes wait 20 rounds and even ones none. The wait gives late results time to
        // arrive, and they must not mark the unloaded popup as loaded; without it the next load
        // starts on the heels of the last.
        app.player.rounds(rounds % 2 * 20);
        EXPECT_FALSE(popup.isLoadCompleted());
    }
    // The attribute has to be set before the visit, since it makes the scene load the popup.
    app.game->scene(TestGame::word).SetAttributes(Scene::ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED);
    app.visit(TestGame::word);
    EXPECT_FALSE(popup.ShowAd(false, true)) << "its textures come after the scene";
    app.run(0.2);
    EXPECT_TRUE(popup.ShowAd(false, true) && app.shown("large_popup"));
}

TEST_F(MoreAppsPopupTest, KeepsNobodyWaitingForBrokenFiles) {
    // A broken file must still let loading finish, or whoever waits for it would wait for good.
    // The badge sheet comes first because the folder is shared by the rounds and files stay
    // broken: the popup can do without badges, but not without its own files.
    for (const char* file : {"spritesheets/google_play_badges.png", "velnor_ads_popup/more_apps_2.xml",
                             "velnor_ads_popup/more_apps_1.png"}) {
        std::ofstream(folder.file(file)) << "<broken";
        PromotingApp app(folder, {.isFamilyMode = true});
        EXPECT_TRUE(app.popup().isLoadCompleted()) << file;
        EXPECT_EQ(app.popup().ShowAd(true, true), std::string(file).starts_with("spritesheets")) << file;
    }
}

TEST_F(MoreAppsPopupTest, ABrokenLargePictureIsRefusedAndTheGridStillShows) {
    // The files of the grid are spared, so the refusal of the large form can be told from a popup
    // that has nothing to show at all.
    for (const auto& file : std::filesystem::directory_iterator(folder.file("velnor_ads_popup")))
        if (!file.path().stem().string().starts_with("more_apps")) std::ofstream(file.path()) << "broken";
    PromotingApp app(folder, {.isFamilyMode = true});
    EXPECT_FALSE(app.popup().ShowAd(true, true) || app.shown("more_apps_popup"));
    EXPECT_TRUE(app.popup().ShowAd(false, false));
}

TEST_F(MoreAppsPopupTest, GuardedIconsWantAHoldWhileTheyListen) {
    for (const std::string& icon : {ICON, MANY}) {
        PromotingApp app(folder, {.device = IPHONE, .icons = icon});
        // The hold needed lies between 2.5 and 3.1 seconds. The second press lasts 4 seconds in
        // all, but the listeners are removed after one, which must cancel it rather than let it
        // ripen.
        app.hold(ON_ICON, 2.5);
        app.run(1);
        app.player.press(ON_ICON);
        app.run(1);
        app.game->CurrentScene()->RemoveEventsListners();
        app.run(3);
        app.player.lift();
        EXPECT_FALSE(app.popup().isAdActive()) << icon;
        app.game->CurrentScene()->AddEventsListners();
        app.hold(ON_ICON, 3.1);
        EXPECT_TRUE(app.shown("all_apps_pop_up_bg")) << icon;
    }
}

TEST_F(MoreAppsPopupTest, TheIconPulsesOnlyWhenToldSo) {
    // Without the attribute the icon stands still, so the pulse has to be asked for with 'false'.
    // One second in, a pulsing icon is at 1.1 times its size.
    for (const std::string attribute : {"", "disable_animation='true'", "disable_animation='false'"}) {
        PromotingApp app(folder, {.icons = "<more_apps android_file='alone.png' width='9' height='9' " +
                                           attribute + "/>"});
        app.run(1);
        EXPECT_NEAR(app.shown("more_apps")->scale(), attribute.ends_with("'false'") ? 1.1 : 1, 0.01);
    }
}

TEST_F(MoreAppsPopupTest, TheMultipleIconGoesOnWithTimeTapsAndVisits) {
    PromotingApp app(folder, {.icons = MANY});
    // The frame is looked up in the current scene's atlas at each call, because the visits below
    // change the scene.
    const auto shows = [&app](const char* frame) {
        return dynamic_cast<Image&>(*app.shown("multiple_more_apps")).texture() ==
               app.game->CurrentScene()->AtlasTextureFromName("shapes", frame);
    };
    // Three seconds bring the next frame, and a tap moves on at once without waiting for the time
    // to pass.
    EXPECT_TRUE(shows("spot_1"));
    app.run(3);
    EXPECT_TRUE(shows("spot_2"));
    app.player.tap("multiple_more_apps");
    EXPECT_TRUE(shows("spot_3"));
    app.visit(TestGame::garden);
    app.run(3);
    app.visit(TestGame::start);
    EXPECT_TRUE(shows("spot_1"));
}

}  // namespace
}  // namespace game
