#include <gtest/gtest.h>

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/activities/rooms/RoomsApp.h"

namespace game::rooms {
namespace {

constexpr const char* COINS_CARD = "rooms";

unsigned Balance() { return CoinsCounterState::Instance()->Value(); }
bool IsVisible(RoomsApp& app, const char* name) { return app.shown(name) && app.shown(name)->visible(); }

/// Every one, so that the last one's coins still fly when they are over.
void PopBubbles(RoomsApp& app) {
    for (int round = 0; round < 1800 && app.shown("coin_bubbles"); ++round) {
        const DisplayPtr bubble = app.shown("coin_bubble");
        if (bubble && bubble->touchable && app.placeOf(bubble).bottom() < app.loop.stage().stageHeight()) {
            app.player.tap(app.placeOf(bubble).centre());
        }
        app.player.rounds(1);
    }
}

TEST(RoomsWithCoins, ARoomPaysAndLeadsBackToTheHouseAndThatToTheGames) {
    RoomsApp app(COINS_CARD, {.device = Phone()});
    const unsigned before = Balance();
    app.enter("room_kitchen");
    std::vector<std::string> lowest;
    for (int i = 0; i < 8; ++i) lowest.push_back(app.room().children()[i]->name);
    EXPECT_EQ(lowest, (std::vector<std::string>{"act_room_bg", "back", "window", "shelf", "fridge", "counter",
                                                "table", "banner"}));
    EXPECT_EQ(app.fill(), 8);
    PopBubbles(app);
    app.play({"wait done", "seconds 3"});
    EXPECT_FALSE(IsVisible(app, "getcoins"));
    EXPECT_GE(Balance(), before + 18);
    EXPECT_EQ(dynamic_cast<NumberSprite&>(*app.shown("points")).text(), std::to_string(Balance() - before));

    app.play({"tap done"});
    ASSERT_TRUE(app.comesBackToHouse());
    app.play({"seconds 0.5", "tap back_button"});
    EXPECT_TRUE(app.comesBackToGames(0.5));
}

TEST(RoomsWithCoins, AllSixCanBeFilledAndLeftWhileBubblesRise) {
    RoomsApp app(COINS_CARD, {.device = Phone("linux", 1080, 2340)});
    for (const char* room :
         {"kitchen", "classroom", "workshop", "greenhouse", "sports_hall", "space_station"}) {
        SCOPED_TRACE(room);
        app.enter(std::string("room_") + room);
        EXPECT_EQ(app.fill(), 8);
        app.play({"wait coin_bubble", "back", "wait ok", "seconds 0.6", "tap ok"});
        ASSERT_TRUE(app.comesBackToHouse());
        EXPECT_FALSE(app.shown("coin_bubbles"));
    }
    app.play({"back"});
    EXPECT_TRUE(app.comesBackToGames(0.5));
    EXPECT_FALSE(app.waitFor([&app] { return app.shown("points") || app.shown("room_kitchen"); }, 20));
}

TEST(RoomsWithCoins, TheBubblesWaitForTheAnswerToTheExitQuestion) {
    RoomsApp app(COINS_CARD, {.device = Phone()});
    app.enter("room_workshop");
    app.fill();
    app.play({"back", "seconds 25"});
    EXPECT_FALSE(app.shown("points"));
    app.play({"tap cancel", "wait points"});
}

TEST(RoomsWithCoins, WithVideosItEndsInTheBestOfferThatTheAppHas) {
    struct Case {
        std::vector<const char*> without;
        const char *shown, *wayOut;
    };
    for (const Case& each :
         {Case{{}, "circus", "no_thanks"}, Case{{"watch_video_activity"}, "cinema", "exit"},
          Case{{"watch_video_feedback_popup"}, "getcoins", "exit"}}) {
        SCOPED_TRACE(each.shown);
        RoomsApp app(COINS_CARD, {.change = [&each](const Xml& data) {
                         for (const char* offer : each.without)
                             data.child("game_utils").child(offer).remove();
                     }});
        app.enter("room_classroom");
        app.fill();
        ASSERT_TRUE(app.waitFor([&] { return app.shown(each.shown) != nullptr; }));
        EXPECT_FALSE(IsVisible(app, "done"));
        EXPECT_EQ(app.events("activity_completion"), 0);
        app.play({"seconds 4", std::string("tap ") + each.wayOut, "seconds 0.5"});
        EXPECT_TRUE(app.comesBackToHouse());
        EXPECT_EQ(app.events("activity_completion"), 1);
    }
}

TEST(RoomsWithCoins, TheVideoOfItsOwnPopupPaysItsPriceOnceAndThePopupStays) {
    RoomsApp app(COINS_CARD, {.change = [](const Xml& data) {
                     data.child("game_utils").child("watch_video_feedback_popup").remove();
                 }});
    app.enter("room_greenhouse");
    app.fill();
    app.play({"wait getcoins", "seconds 2"});
    const unsigned before = Balance();
    const unsigned price = unsignedFrom(dynamic_cast<NumberSprite&>(*app.shown("coins_price")).text());
    app.play({"tap getcoins", "rounds 2", "ads reward", "ads close", "seconds 4"});
    EXPECT_EQ(Balance(), before + price);
    EXPECT_FALSE(IsVisible(app, "getcoins"));
    app.play({"tap exit"});
    EXPECT_TRUE(app.comesBackToHouse());
}

TEST(RoomsWithCoins, TheMultipliersVideoPaysAndLeadsBackToTheHouse) {
    RoomsApp app(COINS_CARD);
    app.enter("room_kitchen");
    app.fill();
    app.play({"wait circus", "seconds 2"});
    const unsigned before = Balance();
    app.play({"tap watch_btn", "seconds 2", "ads reward", "ads close"});
    EXPECT_TRUE(app.waitFor([&app] { return app.isAtHouse(); }, 15));
    EXPECT_GE(Balance(), before + 8);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(RoomsWithCoins, ARoomThatFailsToLoadLeavesTheHouseAlive) {
    RoomsApp app(COINS_CARD, {.device = Phone(), .changeEntry = [](const Xml& rooms) {
                                  const Xml list =
                                      rooms.child("room_definition").child("animation_activities");
                                  list.child("animation_activity").set("spritesheet_path", "rooms/attic");
                              }});
    app.play({"tap room_kitchen", "seconds 2"});
    EXPECT_FALSE(app.takeErrors().empty());
    app.enter("room_workshop");
    app.play({"tap back", "wait ok", "seconds 0.6", "tap ok"});
    EXPECT_TRUE(app.comesBackToHouse());
}

}  // namespace
}  // namespace game::rooms
