#include <gtest/gtest.h>

#include "activities/ice_cream/Orders.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/GiftGames.h"
#include "tools/player/Aim.h"

namespace game::ice_cream {
namespace {

using support::EvenRun;
using support::RealApp;

Store& Settings() { return GameInfo::gloablGameInfo().setting().appSettingObject(); }
auto NextOrder() { return Settings().get("icecream_level").toWhole(); }

void Build(RealApp& app, unsigned order) {
    app.play({"wait served"});
    for (const Element& element : OrderAt(order)) app.play({"tap " + ItemOf(element.name)});
}

TEST(IceCream, ACustomerIsServedAndTheNextVisitBringsTheNextOrder) {
    RealApp app("ice_cream",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Build(app, 0);
    EXPECT_EQ(NextOrder(), 1);
    EXPECT_EQ(app.events("icecream_activity"), 1);
    app.play({"wait finger"});
    const DisplayPtr cone = static_cast<Container&>(*app.shown("served")).childNamed("biscuit_1");
    EXPECT_NEAR(cone->boundsIn(app.loop.stage()).centre().x, 184 * 1080 / 768.0, 0.01);
    EXPECT_NEAR(cone->boundsIn(app.loop.stage()).height, 160 * 1080 / 768.0, 0.01);

    const Scene* shop = GameBase::CurrentGame().CurrentScene();
    const auto hasLeft = [shop] { return GameBase::CurrentGame().CurrentScene() != shop; };
    for (int bite = 1; bite < 8; ++bite) app.play({"tap served"});
    EXPECT_FALSE(app.waitFor(hasLeft, 3.5));
    app.play({"tap served"});
    ASSERT_TRUE(app.waitFor(hasLeft, 4));
    EXPECT_TRUE(support::IsAtGifts());
    EXPECT_EQ(app.events("activity_completion"), 1);

    app.open("ice_cream");
    Build(app, 1);
    app.play({"tap back_bt"});
    EXPECT_TRUE(app.comesBackToGames());
    EXPECT_EQ(NextOrder(), 2);
    EXPECT_EQ(app.events("activity_exit"), 1);
    EXPECT_EQ(app.events("activity_completion"), 2);
}

TEST(IceCream, ItsGiftIsOnItsBoardAfterARestart) {
    support::ExpectALastingGift("ice_cream", [](RealApp& app) {
        Build(app, 0);
        app.play({"wait finger"});
        for (int bite = 0; bite < 8; ++bite) app.play({"tap served"});
    });
}

TEST(IceCream, AllNineOrdersCanBeBuiltCoverNoItemAndAreEatenWhereTheFingerPoints) {
    EvenRun app("ice_cream");
    for (unsigned order = 0; order < ORDERS; ++order) {
        Build(app, order);
        app.play({"seconds 0.4"});
        EXPECT_EQ(NextOrder(), (order + 1) % ORDERS);
        for (const char* nearest : {"flavor_1", "flavor_4", "icon_biscuit_4", "icon_biscuit_2"})
            EXPECT_FALSE(app.shown("served")->bounds().overlaps(app.shown(nearest)->bounds())) << order;
        EXPECT_GE(app.shown("served")->bounds().x, 0) << order;
        const DisplayPtr finger = app.player.waitFor("finger");
        app.player.tap(Point{finger->x(), finger->y()});
        EXPECT_FALSE(app.shown("finger")) << order;
        app.replay();
    }
}

TEST(IceCream, TheCounterIsDeafUntilTheOrderIsShownAndLeavingEarlyKeepsIt) {
    EvenRun app("ice_cream");
    app.playUntil(8);
    app.play({"tap icon_biscuit_1"});
    EXPECT_FALSE(app.shown("served"));
    app.playUntil(8.5);
    const auto served = std::static_pointer_cast<Container>(app.shown("served"));
    ASSERT_TRUE(served);
    EXPECT_EQ(served->childCount(), 0);
    app.play({"tap icon_biscuit_1", "tap back_bt"});
    EXPECT_EQ(served->childCount(), 1);
    EXPECT_EQ(app.over.size(), 1u);
    EXPECT_EQ(NextOrder(), 0);
}

TEST(IceCream, TheFifthWrongTapInARowBringsTheFinger) {
    EvenRun app("ice_cream");
    const auto missFourTimes = [&app] {
        app.play({"tap table", "tap think", "tap plate_1", "tap icon_cake_4"});
    };
    app.play({"wait served"});
    missFourTimes();
    const Point cone = app.shown("icon_biscuit_1")->bounds().centre();
    for (int half = 0; half < 2; ++half) app.player.tap(cone);  // a double tap
    missFourTimes();
    EXPECT_FALSE(app.shown("finger"));
    app.play({"tap flavor_1"});
    const DisplayPtr finger = app.shown("finger");
    ASSERT_TRUE(finger);
    EXPECT_EQ((Point{finger->x(), finger->y()}), app.shown("flavor_2")->bounds().centre());
    app.play({"tap flavor_2"});
    EXPECT_FALSE(app.shown("finger"));
}

TEST(IceCream, AQuickChildIsHeardAtTheNextScoop) {
    EvenRun app("ice_cream", {.device = {.manufacturer = "linux", .stageWidth = 1536, .stageHeight = 2048}});
    Settings().set("icecream_level", 8);
    app.replay();
    app.play({"wait served"});
    for (const Element& element : OrderAt(8)) {
        app.player.tap(app.shown(ItemOf(element.name))->bounds().centre());
        app.play({"seconds 0.2"});
    }
    EXPECT_EQ(NextOrder(), 0);
}

TEST(IceCream, TheVansTuneIsMusicToo) {
    EvenRun app("ice_cream");
    EXPECT_EQ(app.sounding("van"), 1);
    GameInfo::gloablGameInfo().setting().SwitchMusicState();
    app.replay();
    EXPECT_EQ(app.sounding("van"), 0);
}

TEST(IceCream, AStoredOrderThatDoesNotExistIsTheFirst) {
    EvenRun app("ice_cream");
    for (const int stored : {-1, 9}) {
        Settings().set("icecream_level", stored);
        app.replay();
        Build(app, 0);
        EXPECT_EQ(NextOrder(), 1) << stored;
    }
}

TEST(IceCream, APalmOnTheTableAndTwoFingersOnTheLastItemBreakNothing) {
    EvenRun app("ice_cream");
    app.play({"wait served"});
    app.player.press({20, 760}, 2);
    app.play({"tap icon_biscuit_1", "tap flavor_2", "tap flavor_5"});
    app.player.press(app.shown("glass_candy_1")->bounds().centre(), 0);
    app.player.press(app.shown("glass_candy_2")->bounds().centre(), 1);
    app.player.rounds(1);
    for (const int finger : {0, 1, 2}) app.player.lift(finger);
    app.play({"wait finger"});
    EXPECT_EQ(NextOrder(), 1);
}

/// A counter of the element's own, with one cone, and a table that is a picture of that file.
RealApp::Setup OwnCounter(const std::string& tablePicture) {
    return {.device = {.manufacturer = "linux"}, .changeEntry = [tablePicture](const Xml& entry) {
                const Xml counter = entry.add("controls_dialog_positioner");
                for (const auto& [name, y] :
                     {std::pair{"back_bt", "0"}, {"table", "400"}, {"icon_biscuit_1", "1100"}}) {
                    const Xml object = counter.add("object");
                    object.set("name", name), object.set("x", "0"), object.set("y", y);
                    object.set("width", "100"), object.set("height", "100");
                    if (std::string_view(name) == "table") object.set("image", tablePicture);
                }
            }};
}

TEST(IceCream, ACounterOfTheElementsOwnComesFirst) {
    RealApp app("ice_cream", OwnCounter("buttons/back.png"));
    app.play({"wait served", "tap icon_biscuit_1", "tap flavor_2"});
    EXPECT_EQ(std::static_pointer_cast<Container>(app.shown("served"))->childCount(), 2);
    EXPECT_FALSE(app.shown("icon_cake_1"));
    app.play({"tap back_bt"});
    EXPECT_TRUE(app.comesBackToGames(2));
}

TEST(IceCream, ACounterThatCannotLoadEndsTheVisit) {
    RealApp app("ice_cream", OwnCounter("no_such_table.png"));
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_FALSE(app.takeErrors().empty());
}

TEST(IceCream, AWideShopWithABackButtonOfItsOwn) {
    EvenRun app("ice_cream",
                {.device = {.manufacturer = "linux", .stageWidth = 1280, .stageHeight = 768},
                 .changeEntry = [](const Xml& entry) { entry.set("back_btn", "buttons/back.png"); },
                 .change = [](const Xml& data) { data.set("width", "1280"), data.set("height", "768"); }});
    EXPECT_EQ(app.shown("table")->bounds(), (Rect{0, 296, 1280, 472}));
    Build(app, 0);
    EXPECT_EQ(NextOrder(), 1);
    EXPECT_EQ(tools::objectsNamed(app.loop.stage(), "back_bt").size(), 1u);
    app.play({"tap back_bt"});
    EXPECT_EQ(app.over.size(), 1u);
}

}  // namespace
}  // namespace game::ice_cream
