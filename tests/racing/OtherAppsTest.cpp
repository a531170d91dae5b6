// The house's other apps in the app itself: grown-ups find them, children don't.
#include <set>

#include "engine/host/Words.h"
#include "engine/services/StandIns.h"
#include "framework/features/promotion/AppsTable.h"
#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/RealApp.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

void Collect(const Xml& element, std::vector<std::string>& found) {
    static const std::set<std::string> promotion = {"more_apps", "multiple_more_apps", "velnor_ad_sections",
                                                    "velnor_banner"};
    if (promotion.contains(element.name()))
        found.push_back(element.name() + " is_ios=" + element.attribute("is_ios"));
    for (const Xml& child : element.children()) Collect(child, found);
}

TEST(OtherApps, AreOfferedOnlyWhereTheGateGuardsThem) {
    const Xml data = support::RealApp::dataXml();
    std::vector<std::string> found;
    Collect(data, found);
    EXPECT_EQ(found, std::vector<std::string>{"more_apps is_ios=true"});
    EXPECT_TRUE(data.child("parents_control").child("popup")) << "without it iOS guards nothing";
}

TEST(OtherApps, HaveTheIconsThatTheCatalogueNames) {
    support::RealApp app("");
    AtlasLoader first("velnor_ads_popup/more_apps_1", false, true, "test"),
        second("velnor_ads_popup/more_apps_2", false, true, "test");
    Scope loading{nullptr};
    first.Load(loading), second.Load(loading);
    app.play({"seconds 0.2"});
    for (const AppRow& row : catalogue::ROWS) {
        const std::string icon = VelnorAppInfo(row).iconPath();
        EXPECT_TRUE(icon.empty() || first.AtlasTextureFromName(icon) || second.AtlasTextureFromName(icon))
            << icon;
    }
}

TEST(OtherApps, OnIOSOpenAtAHoldAndAtNoTap) {
    support::RealApp app("", {.device = {.manufacturer = "ios"}});
    const Point icon = app.player.waitFor("more_apps")->bounds().centre();
    for (int tap = 0; tap < 40; ++tap) {
        app.player.press(icon);
        app.player.seconds(tap % 8 * 0.1);
        app.player.lift();
    }
    EXPECT_EQ(app.events("velnor_ad_on_exit"), 0);
    app.player.press(icon);
    app.play({"seconds 3.1", "lift"});
    const DisplayPtr card = dynamic_cast<Container&>(*app.shown("touch_area")->parent()).children().back();
    app.player.tap(card->name);
    const std::string page = VelnorApps().App(static_cast<unsigned>(card->tag.toWhole())).AppAdLink(false);
    EXPECT_EQ(std::ranges::count(app.loop.journal().take(), "open " + page), 1);
}

TEST(OtherApps, WithoutAWayBackAreNotShown) {
    const support::HarmedContent content(engine::builtContent());
    content.rename("velnor_ads_popup/more_apps_1.xml", "name=\"exit\"", "name=\"-\"");
    support::RealApp app("", {.device = {.manufacturer = "ios", .application = content.folder()}});
    app.player.press(app.player.waitFor("more_apps")->bounds().centre());
    app.play({"seconds 3.1", "lift"});
    EXPECT_EQ(app.takeErrors(),
              std::vector<std::string>{"The sheets of the other apps have no picture \"exit\""});
    app.play({"games"});
}

TEST(OtherApps, OnAndroidShowOnceAsTheBackKeyLeaves) {
    support::RealApp app("");
    EXPECT_FALSE(app.shown("more_apps"));
    app.play({"seconds 0.5"});
    GameBase& game = GameBase::CurrentGame();
    EXPECT_FALSE(game.BackButtonHandler());
    EXPECT_TRUE(app.shown("large_popup"));
    EXPECT_FALSE(game.BackButtonHandler());
    EXPECT_TRUE(game.BackButtonHandler());
}

// From its second visit on, the start screen listens only when the popup has loaded.
TEST(OtherApps, ThatCannotLoadLeaveTheStartScreenListening) {
    using support::HarmedContent;
    const HarmedContent content(engine::builtContent());
    support::RealApp app("", {.device = {.manufacturer = "ios", .application = content.folder()}});
    const auto holdOpensGrid = [&app] {
        app.leave();
        app.play({"back", "wait scene start_scene"});
        app.waitFor([] { return false; }, 1);
        app.player.press(app.shown("more_apps")->bounds().centre());
        app.play({"seconds 3.1", "lift"});
        return app.shown("more_apps_popup") != nullptr;
    };
    content.harm("velnor_ads_popup/more_apps_2.png", HarmedContent::missing);
    EXPECT_FALSE(holdOpensGrid());
    content.heal("velnor_ads_popup/more_apps_2.png");
    EXPECT_TRUE(holdOpensGrid());
}

}  // namespace
}  // namespace game
