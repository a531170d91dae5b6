#include <gtest/gtest.h>

#include "activities/helicopter/Basket.h"
#include "activities/helicopter/Catching.h"
#include "tests/activities/common/EvenRun.h"

namespace game::helicopter {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr char CARD[] = "helicopter_bomb";

Basket& BasketOf(RealApp& app) { return dynamic_cast<Basket&>(*app.shown("basket")); }

DisplayPtr WaitInReach(RealApp& app, const char* name) {
    const DisplayPtr object = app.player.waitFor(name);
    EXPECT_TRUE(app.waitFor([&object] { return object->y() > 400; }));
    return object;
}

TEST(Helicopter, TheBasketCatchesWhatReachesItsOpeningAtTheCatchLine) {
    const Rect basket = {200, 0, 300, 200};  // open from 230 to 470; the line is at 860
    const struct {
        Point place;
        bool gift, bomb;
    } CASES[] = {
        {{300, 739}, false, false}, {{300, 741}, false, true}, {{300, 747}, true, true},
        {{300, 868}, true, true},   {{300, 869}, false, true}, {{300, 981}, false, false},
        {{77, 800}, false, false},  {{79, 800}, true, false},  {{137, 800}, true, true},
        {{449, 800}, true, true},   {{461, 800}, true, false}, {{464, 800}, false, false},
    };
    for (const auto& [place, gift, bomb] : CASES) {
        const Rect thing = {place.x, place.y, 120, 120};
        EXPECT_EQ(CatchesGift(basket, thing, 1000), gift) << place.x << "," << place.y;
        EXPECT_EQ(CatchesBomb(basket, thing, 1000), bomb) << place.x << "," << place.y;
    }
}

TEST(Helicopter, GiftsPileUpAndNeverLieLeftOfTheBasket) {
    const Rect basket = {50, 50, 300, 210};
    const Point SLOTS[] = {{104, 36}, {168, 36}, {40, 36}, {59, 10}, {150, 10}, {104, 0}};
    for (int slot = 0; slot < 6; ++slot) EXPECT_EQ(SlotInBasket(slot, basket, 91), SLOTS[slot]) << slot;
    EXPECT_EQ(SlotInBasket(2, basket, 140).x, 0);
}

TEST(Helicopter, AChildCatchesGiftsTapsTheBombAndComesBackAfterFireworks) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Basket& basket = BasketOf(app);
    const auto air =
        std::dynamic_pointer_cast<Container>(basket.parent()->childAt(basket.parent()->indexOf(basket) + 2));
    for (int step = 0; step < 200 && !app.shown("fireworks"); ++step) {
        if (app.shown("bomb_")) app.play({"tap bomb_"});
        const Point grip = basket.bounds().centre();
        const DisplayPtr lowest = air->childAt(0);
        app.player.drag(grip, Point{lowest ? lowest->bounds().centre().x : grip.x, grip.y}, 0.3);
    }
    ASSERT_TRUE(app.shown("fireworks"));
    EXPECT_TRUE(app.comesBackToGames(5));
    EXPECT_EQ(app.events("activity_start"), 1);
    EXPECT_EQ(app.events("activity_exit"), 0);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

// In an even run each pass drops one thing in the middle, and the fourth is the bomb.
TEST(Helicopter, ABombInTheBasketEndsTheRunWithoutFireworks) {
    EvenRun app(CARD);
    EXPECT_TRUE(app.shown("hand"));
    app.player.waitFor("boom_");
    EXPECT_FALSE(app.shown("hand"));
    const double caught = app.now();
    EXPECT_EQ(BasketOf(app).gifts(), 3);
    EXPECT_EQ(BasketOf(app).children().back()->name, "basket_front");
    app.playUntil(caught + 1.55);
    EXPECT_EQ(BasketOf(app).alpha(), 0);
    EXPECT_FALSE(app.shown("fireworks"));
    app.playUntil(caught + 6);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - caught, 10.0 / 12 + 1, 0.08);
    EXPECT_FALSE(app.shown("gift_7"));

    app.replay();
    EXPECT_EQ(BasketOf(app).gifts(), 0);
    EXPECT_EQ(BasketOf(app).alpha(), 1);
}

TEST(Helicopter, ThreeGiftsEarnFireworksAndTwoDoNot) {
    EvenRun app(CARD);
    for (const auto& [gifts, seconds] : {std::pair{3, 3.5}, std::pair{2, 1.0}}) {
        app.over.clear();
        app.replay();
        ASSERT_TRUE(app.waitFor([&app, wanted = gifts] { return BasketOf(app).gifts() == wanted; }));
        app.play({"drag basket 767,1150"});
        WaitInReach(app, "bomb_");
        app.play({"tap bomb_", "wait boom_ 0.1"});
        const DisplayPtr last = app.player.waitFor("gift_1");  // they began at 4 of 8
        ASSERT_TRUE(app.waitFor([&last] { return !last->parent(); }));
        const double finished = app.now();
        app.play({"seconds 0.8"});
        EXPECT_EQ(app.shown("fireworks") != nullptr, gifts == 3);
        app.play({"drag basket 0,1150", "seconds 3"});
        EXPECT_EQ(BasketOf(app).bounds().right(), 768);
        ASSERT_EQ(app.over.size(), 1u);
        EXPECT_NEAR(app.over[0] - finished, seconds, 0.1);
    }
}

TEST(Helicopter, TapsDropSevenThingsButOnlyInFullViewAndTheBombTakesThoseInTheAir) {
    EvenRun app(CARD, {.device = {.manufacturer = "linux"},
                       .changeEntry = [](const Xml& entry) { entry.child("gifts").set("num_images", "1"); }});
    app.playUntil(1);
    app.play({"tap 700 120"});
    EXPECT_FALSE(app.shown("gift_0"));
    app.playUntil(2.2);
    for (int tap = 0; tap < 9; ++tap) app.play({"tap helicopter_"});
    const Container& air = *app.shown("gift_0")->parent();
    EXPECT_EQ(air.childCount(), 7);
    app.player.waitFor("boom_");
    EXPECT_EQ(air.childCount(), 1);
}

TEST(Helicopter, AnEarlyDropMayBeFollowedByOneAtTheFarEnd) {
    EvenRun app(CARD);
    app.playUntil(1.6);
    app.loop.dice = [] { return 0.4; };
    app.play({"tap helicopter_"});
    EXPECT_NEAR(app.player.waitFor("gift_5", 2)->bounds().centre().x, 0.08 * 468 + 150, 5);

    const DisplayPtr first = app.player.waitFor("gift_6");  // the way back
    EXPECT_LT(app.shown("helicopter_")->scaleX(), 0);
    EXPECT_NEAR(first->bounds().centre().x, 0.4 * 468 + 150, 6);
    EXPECT_NEAR(app.player.waitFor("bomb_", 2)->bounds().centre().x, 0.88 * 468 + 150, 6);
}

TEST(Helicopter, TheBasketMovesByTheFingersStepsBesideAPalmAndStopsAtTheEdges) {
    EvenRun app(CARD);
    app.play({"seconds 0.6"});
    EXPECT_TRUE(app.shown("hand"));
    app.play({"press 500 1200 1", "press 250 1150", "move 290 900"});
    EXPECT_FALSE(app.shown("hand"));
    EXPECT_EQ(BasketOf(app).x(), 274);
    EXPECT_DOUBLE_EQ(BasketOf(app).y(), 0.98 * 1280 - 220);
    app.play({"move 760 900"});
    EXPECT_EQ(BasketOf(app).x(), 468);
    app.play({"move 700 900"});
    EXPECT_EQ(BasketOf(app).x(), 408);
    app.play({"move 5 900", "lift 1", "lift", "drag 600,1150 700,1150"});
    EXPECT_EQ(BasketOf(app).x(), 0);
}

TEST(Helicopter, TheBasketStandsAboveTheBanner) {
    RealApp app(CARD);
    const double banner = GameInfo::gloablGameInfo().currentBannerHeight();
    EXPECT_GT(banner, 0);
    EXPECT_DOUBLE_EQ(BasketOf(app).bounds().bottom(), 1280 - banner - 10);
}

TEST(Helicopter, TheRotorComesBackWithTheAppAndAllSoundsEndWithTheRun) {
    EvenRun app(CARD);
    app.play({"leave", "return", "wait gift_4"});
    EXPECT_EQ(app.sounding("rotor"), 1);
    EXPECT_EQ(app.sounding("whistle"), 1);
    app.game<AnimationInterface>().StopAnimation();
    EXPECT_EQ(app.sounding("helicopter/"), 0);
}

TEST(Helicopter, TheRotorIsSilentBehindTheExitQuestion) {
    EvenRun app(CARD);
    app.play({"seconds 1"});
    EXPECT_EQ(app.sounding("rotor"), 1);
    app.play({"tap back_button", "seconds 1", "leave", "return", "seconds 1"});
    EXPECT_EQ(app.sounding("rotor"), 0);
    app.play({"tap cancel", "rounds 2"});
    EXPECT_EQ(app.sounding("rotor"), 1);
}

TEST(Helicopter, ABackgroundMayBeAFileAndABackButtonOfItsOwnLeavesAtOnce) {
    RealApp app(CARD, {.changeEntry = [](const Xml& entry) {
                    entry.child("activity_background").remove();
                    entry.add("background").set("image", "games/sky.jpg");
                    entry.set("back", "buttons/back.png");
                    entry.set("own_back_button", "true");
                }});
    app.play({"tap back"});
    EXPECT_TRUE(app.comesBackToGames(1));
    EXPECT_EQ(app.events("activity_exit"), 1);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

}  // namespace
}  // namespace game::helicopter
