#include "framework/features/coins/Spins.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/racing/rewards/OffersApp.h"

namespace game {
namespace {

struct Shop : support::OffersApp {
    using OffersApp::OffersApp;

    void show(const std::string& view = "", const std::string& focusItem = "") {
        hub().ShowSpinsAndCoinsShop(caller, view, count(), focusItem);
        play({"seconds 1"});
    }
    int number(const std::string& name) const {
        return std::stoi(dynamic_cast<NumberSprite&>(*shown(name)).text());
    }
    std::string answer(bool right) const {
        int place = 1;
        while ((number("option_" + std::to_string(place)) == number("operand_1") + number("operand_2")) !=
               right)
            ++place;
        return "tap bg_" + std::to_string(place);
    }
};

TEST(ItemsShop, TheCounterOpensItAndAWholeVideoPaysOneItem) {
    Shop app;
    CoinsCounter::OnStage()->OnMoreCoinsClosed.listen(app.caller, app.count());
    app.play({"tap coins_counter", "seconds 1", "tap rewarded_video_coins_20"});
    app.endVideo(false);
    app.loadVideo();
    app.play({"tap rewarded_video_coins_50"});
    app.endVideo(true);
    app.loadVideo();
    app.play({"tap rewarded_video_coins_30", "seconds 2.5"});
    EXPECT_EQ(app.coins(), 150u);
    EXPECT_EQ(CoinsCounter::OnStage()->text(), "00150");
    EXPECT_EQ(app.events("rewarded_video_start"), 2);
    EXPECT_EQ(app.calls, 1);
    EXPECT_FALSE(app.shows("stall"));
}

TEST(ItemsShop, SpinsAreStoredAtOnceAndTheWheelHearsASecondAfterTheirEffect) {
    Shop app;
    const unsigned before = Spins().count();
    int refreshes = 0;
    app.loop.stage().listenTo(Spins::REFRESH, app.caller, [counted = &refreshes] { ++*counted; });
    app.play({"tap settings_dialog", "seconds 1", "tap spins_and_coins_shop", "seconds 1"});
    EXPECT_FALSE(app.shows("rewarded_video_spins_3"));
    app.play({"tap spins_selection_btn", "tap rewarded_video_spins_3"});
    EXPECT_FALSE(app.shows("rewarded_video_coins_20"));
    app.endVideo(true);
    EXPECT_EQ(Spins().count(), before + 3);
    EXPECT_TRUE(app.shows("spins_effect"));
    app.play({"seconds 3.8"});
    EXPECT_FALSE(app.shows("spins_effect") || app.shows("stall"));
    EXPECT_EQ(refreshes, 0);
    app.play({"seconds 0.4"});
    EXPECT_EQ(refreshes, 1);
}

TEST(ItemsShop, ARewardClosesOnlyItsOwnShowing) {
    for (const auto& [view, item] :
         {std::pair{"coins", "tap rewarded_video_coins_20"}, {"spins", "tap rewarded_video_spins_1"}}) {
        Shop app;
        app.show(view);
        app.show(view);
        app.play({item});
        app.endVideo(true);
        app.play({"tap 5 640"});
        app.show();
        app.play({"seconds 4"});
        EXPECT_TRUE(app.shows("stall")) << view;
        EXPECT_EQ(app.calls, 1) << view;
        EXPECT_EQ(app.coins(), view == std::string("coins") ? 120u : 100u);
    }
}

TEST(ItemsShop, OnIosItAsksTheSumFirstAndTheCallerHearsAlsoOfAFailedOne) {
    Shop app({.device = {.manufacturer = "ios"}});
    app.show();
    app.play({"tap exit"});
    EXPECT_EQ(app.calls, 1);
    app.show();
    app.play({app.answer(false), app.answer(false), app.answer(false), "seconds 2"});
    EXPECT_EQ(app.calls, 2);
    EXPECT_FALSE(app.shows("stall"));

    app.show("spins", "rewarded_video_spins_2");
    app.play({app.answer(true), "seconds 2"});
    EXPECT_TRUE(app.shows("rewarded_video_spins_2"));
    EXPECT_LT(app.shown("rewarded_video_spins_2")->scale(), 1);
    EXPECT_EQ(app.calls, 2);
}

TEST(ItemsShop, AwayFromPhonesAnItemPaysAtOnce) {
    Shop app({.device = {.manufacturer = "linux"}});
    app.play({"tap coins_counter", "seconds 1", "tap rewarded_video_coins_20", "seconds 3"});
    EXPECT_EQ(app.coins(), 120u);
    EXPECT_FALSE(app.shows("stall"));
}

TEST(ItemsShop, ATabThatPaysNothingIsLoggedAndClosesIt) {
    Shop app({.change = [](const Xml& data) {
        const Xml shop = data.child("game_utils").child("popups_collection").child("popup");
        shop.set("item_types", "stall");
        const Xml tab = shop.add("stall");
        tab.set("iap_items", "rewarded_video_coins_20");
        tab.set("values", "20");
    }});
    app.show();
    app.play({"tap rewarded_video_coins_20"});
    app.endVideo(true);
    EXPECT_EQ(app.takeErrors().size(), 1u);
    EXPECT_EQ(app.calls, 1);
    EXPECT_EQ(app.coins(), 100u);
}

}  // namespace
}  // namespace game
