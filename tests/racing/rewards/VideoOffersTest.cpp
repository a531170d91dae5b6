/*
 * Plays the video offers from the tap to the payment: the feedback popup with its coin flight, the
 * multiplier popup with its sweeping pointer, and the shop. Cinema and Circus open their popups
 * with fixed dice, so that the amounts can be worked out, and then let the dice go. The tests
 * compare the balance, which starts at 100, with the number of callbacks, and vary when the video
 * is closed, when its reward is told and when the popup or the whole app goes away.
 */
#include "framework/features/coins/Spins.h"
#include "tests/racing/rewards/OffersApp.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

// Looks at the direct children of the parent, and the cast to a reference throws if a coin_flight
// is not a container.
int CoinsInTheAir(const Container& parent) {
    int coins = 0;
    for (const DisplayPtr& child : parent.children())
        if (child->name == "coin_flight")
            coins += static_cast<int>(dynamic_cast<Container&>(*child).children().size());
    return coins;
}

struct Cinema : support::OffersApp {
    void show() {
        loop.dice = [] { return 0.99; };  // 50 coins
        hub().ShowWatchVideoFeedbackPopup(caller, "rooms_double_coins", count());
        play({"wait watch_video_btn"});
        loop.dice = nullptr;
        play({"seconds 1"});
    }
};

// The first video is closed early and pays nothing; the second is seen to its end and pays 50. The
// balance jumps at once, while the digits wait for the coins to land.
TEST(WatchVideoOffer, AWholeVideoPaysAtOnceAndTheDigitsFollowTheFlight) {
    Cinema app;
    app.show();
    // A second offer while the first one stands must not bring a second callback: calls ends at 1.
    app.hub().ShowWatchVideoFeedbackPopup(app.caller, "second", app.count());
    app.play({"tap watch_video_btn"});
    app.endVideo(false);
    EXPECT_EQ(app.coins(), 100u);

    app.loadVideo();
    app.play({"tap watch_video_btn"});
    app.endVideo(true);
    EXPECT_EQ(app.coins(), 150u);
    app.loadVideo();
    // Another video is ready by now, but a tap during the flight must not start it. That is why
    // just two starts are counted below, the closed video and the finished one.
    app.play({"tap watch_video_btn", "seconds 2"});
    EXPECT_GT(CoinsInTheAir(app.loop.stage()), 0);
    EXPECT_EQ(CoinsCounter::OnStage()->text(), "00100");

    app.play({"seconds 1"});
    EXPECT_EQ(CoinsCounter::OnStage()->text(), "00150");
    EXPECT_FALSE(app.shows("watch_video_btn"));
    EXPECT_EQ(app.calls, 1);
    EXPECT_EQ(app.events("rewarded_video_start"), 2);
    EXPECT_EQ(app.events("rewarded_video_completion"), 1);
}

// The first popup is left while its coins still fly, and the same popup is opened again. Four
// seconds outlast the flight, whose end must neither close the new showing nor call back for it.
TEST(WatchVideoOffer, AFlightClosesOnlyItsOwnShowing) {
    Cinema app;
    app.show();
    app.play({"tap watch_video_btn"});
    app.endVideo(true);
    app.play({"tap exit"});
    app.show();
    app.play({"seconds 4"});
    EXPECT_TRUE(app.shows("watch_video_btn"));
    EXPECT_EQ(app.calls, 1);
    EXPECT_EQ(CoinsCounter::OnStage()->text(), "00150");
}

// Without a video the tap on the button pays nothing, and leaving the popup still calls back once,
// so the caller can go on.
TEST(WatchVideoOffer, ItNeverPaysWithoutAVideo) {
    support::OffersApp app({.device = {.manufacturer = "linux"}});
    app.hub().ShowWatchVideoFeedbackPopup(app.caller, "offer", app.count());
    app.play({"seconds 1", "tap watch_video_btn", "seconds 4", "tap exit"});
    EXPECT_EQ(app.coins(), 100u);
    EXPECT_EQ(app.calls, 1);
}

struct Circus : support::OffersApp {
    using OffersApp::OffersApp;

    void show(int base) {
        loop.dice = [] { return 0.0; };  // the factors stand as 2, 2, 3, 3, 5
        hub().ShowWatchVideoActivityPopup(caller, "rooms_rewarded_activity", count(), base);
        play({"wait watch_btn"});
        loop.dice = nullptr;
    }
    // Joins the numbers of all the places that are lit. A single digit therefore also proves that
    // no two are lit together.
    std::string pointer() const {
        std::string places;
        for (const char* place : {"1", "2", "3", "4", "5"})
            if (shows(std::string("s") + place)) places += place;
        return places;
    }
    bool hearsAppMusic() { return GameInfo::Instance().musicMngr().CurrentVolume() > 0; }
};

// The pointer moves one place every quarter of a second and turns at 5 and at 1 without staying
// there twice. The eleventh look finds it on 3, whose factor is 3, so a base of 10 pays 30 and 100
// becomes 130.
TEST(CoinMultiplier, ThePointerSweepsAndAVideoPaysWhereItWasStopped) {
    Circus app;
    app.show(10);
    EXPECT_TRUE(app.hears("watch_video_bg_music"));
    EXPECT_FALSE(app.hearsAppMusic());
    app.play({"seconds 0.05"});
    std::string visited;
    for (int tick = 0; tick < 11; ++tick) {
        app.play({"seconds 0.25"});
        visited += app.pointer();
    }
    EXPECT_EQ(visited, "12345432123");

    app.play({"tap watch_btn", "seconds 1.7"});
    // Closing the video early pays nothing and leaves the popup open with the pointer where it was
    // stopped, so the next video still counts for place 3.
    app.endVideo(false);
    EXPECT_EQ(app.pointer(), "3");
    EXPECT_FALSE(app.hears("watch_video_bg_music"));
    app.loadVideo();
    // Once the video is on its way, declining has no effect: neither this tap nor the one after
    // the reward may add the base of 10 or call back again.
    app.play({"tap watch_btn", "tap no_thanks", "seconds 1.7"});
    app.endVideo(true);
    app.play({"tap no_thanks", "seconds 3"});
    EXPECT_EQ(app.coins(), 130u);
    EXPECT_EQ(app.calls, 1);
    EXPECT_FALSE(app.shows("watch_btn"));
    EXPECT_TRUE(app.hearsAppMusic());
}

// After 0.8 seconds the pointer is on place 3, so 30 coins are due. The reward is told after the
// ad has closed, and the tap on no_thanks must not add the base to it, which would make 140.
TEST(CoinMultiplier, ARewardThatComesAfterTheCloseStillPaysOnce) {
    Circus app;
    app.show(10);
    app.play({"seconds 0.8", "tap watch_btn", "seconds 1.7"});
    app.endVideo(false);
    app.loop.adStandIn()->rewarded.tell(AdNetwork::Kind::rewardedVideo);
    app.play({"tap no_thanks", "seconds 3"});
    EXPECT_EQ(app.coins(), 130u);
    EXPECT_EQ(app.calls, 1);
}

TEST(CoinMultiplier, EveryOtherWayPaysTheBaseOnce) {
    Circus app({.device = {.manufacturer = "linux"}});  // no video is ever ready
    GameInfo::Instance().musicMngr().UpdateMusicState(GameInfo::Instance().setting().SwitchMusicState());
    int showings = 0;
    for (const std::string button : {"no_thanks", "exit_btn", "watch_btn"}) {
        app.show(10);
        app.play({"seconds 1", "tap 10 10"});  // beside it, which is no way
        EXPECT_FALSE(app.hears("watch_video_bg_music")) << "the music is switched off";
        // Each button is tapped three times, but a showing pays its base of 10 once: the balance
        // goes 110, 120, 130 while the calls go 1, 2, 3.
        app.play({"tap " + button, "tap " + button, "tap " + button, "seconds 5"});
        EXPECT_EQ(app.calls, ++showings) << button;
        EXPECT_EQ(app.coins(), 100u + 10 * showings) << button;
        EXPECT_FALSE(app.hearsAppMusic());
    }
}

// Emptying the stage takes the popup away in the middle. The base of 25 must be paid exactly once
// whether or not the child had already declined, and the music of the app must come back.
TEST(CoinMultiplier, WhenTheScreenChangesItPaysWhatWasDueAndCallsNobody) {
    for (const bool hasDeclined : {false, true}) {
        Circus app;
        app.show(25);
        app.play({"seconds 1"});
        if (hasDeclined) app.play({"tap no_thanks", "seconds 1.2"});
        app.loop.stage().removeChildren();
        app.play({"seconds 5"});
        EXPECT_EQ(app.coins(), 125u);
        EXPECT_EQ(app.calls, 0);
        EXPECT_FALSE(app.hears("watch_video_bg_music"));
        EXPECT_TRUE(app.hearsAppMusic());

        // The emptied stage has lost its counter too, so the 5 coins have nowhere to fly, yet they
        // are paid and the callback comes.
        app.show(5);  // and without a counter
        app.play({"seconds 1", "tap no_thanks", "seconds 1"});
        EXPECT_EQ(app.coins(), 130u);
        EXPECT_EQ(app.calls, 1);
    }
}

TEST(CoinMultiplier, WhatTheLevelHasEarnedOutlastsAnAppThatEndsMeanwhileAndComesOnce) {
    const support::TemporaryFolder storage;
    // These keep the storage as it was at two moments: with the offer just opened, and after its
    // base was paid. An app started from either must have 110 coins, so the base is made good in
    // the first case and not paid again in the second.
    std::optional<support::TemporaryFolder> offered, paid;
    {
        Circus app({.device = {.manufacturer = "android", .storage = storage.path}});
        app.show(10);
        offered.emplace(storage.path);
        app.play({"seconds 1", "tap no_thanks", "seconds 3"});
        paid.emplace(storage.path);
    }
    for (const auto& killed : {&offered, &paid}) {
        Circus app({.device = {.manufacturer = "android", .storage = (*killed)->path}});
        EXPECT_EQ(app.coins(), 110u);
    }
}

// A base of 0 opens no popup; the callback comes straight away, so the caller is not left waiting.
TEST(CoinMultiplier, NothingIsNotMultiplied) {
    Circus app;
    app.hub().ShowWatchVideoActivityPopup(app.caller, "offer", app.count(), 0);
    app.play({"seconds 0.1"});
    EXPECT_EQ(app.calls, 1);
    EXPECT_EQ(app.coins(), 100u);
    EXPECT_FALSE(app.shows("watch_btn"));
}

// In each case a video is started and closed without a reward, the child leaves by the steps of
// goOn, and then the reward is told. The coins are what is added to 100 in the end. For the
// multiplier that is 10 x 3 = 30 altogether, so the base that was paid on declining is part of it
// and not added on top.
TEST(VideoOffers, AFilmThatWasSeenPaysThoughItsRewardIsToldWhenTheChildHasGoneOn) {
    const struct {
        const char* what;
        std::function<void(Circus& app)> watch;
        std::vector<std::string> goOn;
        unsigned coins, spins;
    } CASES[] = {
        {"coins of the shop",
         [](Circus& app) {
             app.hub().ShowSpinsAndCoinsShop(app.caller, "coins");
             app.play({"seconds 1", "tap rewarded_video_coins_20"});
         },
         {"tap exit", "seconds 1"},
         20,
         0},
        {"spins of the shop",
         [](Circus& app) {
             app.hub().ShowSpinsAndCoinsShop(app.caller, "spins");
             app.play({"seconds 1", "tap rewarded_video_spins_2"});
         },
         {"tap exit", "seconds 1"},
         0,
         2},
        {"the cinema",
         [](Circus& app) {
             app.loop.dice = [] { return 0.0; };  // 20 coins
             app.hub().ShowWatchVideoFeedbackPopup(app.caller, "offer", nullptr);
             app.play({"wait watch_video_btn", "seconds 1", "tap watch_video_btn"});
         },
         {"tap exit", "seconds 1"},
         20,
         0},
        {"the multiplier, as the base lands",
         [](Circus& app) {
             app.show(10), app.play({"seconds 0.8", "tap watch_btn", "seconds 1.7"});
         },
         {"tap no_thanks"},
         30,
         0},
        {"the multiplier, closed",
         [](Circus& app) {
             app.show(10), app.play({"seconds 0.8", "tap watch_btn", "seconds 1.7"});
         },
         {"tap no_thanks", "seconds 4"},
         30,
         0},
    };
    for (const auto& [what, watch, goOn, coins, spins] : CASES) {
        Circus app;
        // The spins are compared with what was there before, as their number at the start is not
        // fixed here.
        const unsigned before = Spins().count();
        watch(app);
        app.endVideo(false);
        for (const std::string& step : goOn) app.play({step});
        app.loop.adStandIn()->rewarded.tell(AdNetwork::Kind::rewardedVideo);
        app.play({"seconds 4"});
        EXPECT_EQ(app.coins(), 100 + coins) << what;
        EXPECT_EQ(Spins().count(), before + spins) << what;
    }
}

}  // namespace
}  // namespace game
