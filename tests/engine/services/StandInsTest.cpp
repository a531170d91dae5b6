#include <gtest/gtest.h>

#include "engine/host/Loop.h"

using namespace engine;
using Kind = AdNetwork::Kind;

namespace {

// The order of the members matters: ads refers into loop, and scope, which holds the listeners, is
// destroyed before the loop they listen to.
struct StandInsTest : testing::Test {
    Loop loop{{.device = {.manufacturer = "Android phone"}}};
    AdNetwork& ads = loop.ads();
    Scope scope{nullptr};
    std::vector<std::string> told;

    StandInsTest() {
        ads.ready.listen(scope, [this] { told.push_back("ready"); });
        ads.failed.listen(scope, [this] { told.push_back("failed"); });
        ads.shown.listen(scope, [this] { told.push_back("shown"); });
        ads.rewarded.listen(scope, [this] { told.push_back("rewarded"); });
        ads.closed.listen(scope, [this] { told.push_back("closed"); });
        loop.left.listen(scope, [this] { told.push_back("left"); });
        loop.returned.listen(scope, [this] { told.push_back("returned"); });
    }
    // Two rounds are needed: the first finishes the load, without which show() refuses, and the
    // second lets the ad take the front. A failed ASSERT here leaves this helper, not the test
    // that called it.
    void showAd(Kind kind) {
        ads.load(kind, "unit");
        loop.round();
        ASSERT_TRUE(ads.show(kind));
        EXPECT_FALSE(loop.away());  // the present round ends first
        loop.round();
        ASSERT_TRUE(loop.away());
    }
    // The point is near the top right corner of the stage, which is 768 wide. A press at (100,
    // 1000), as tried in the video test, does not bring the app back.
    void tapClose() {
        loop.press(700, 90);
        loop.lift();
    }
};

using Told = std::vector<std::string>;

}  // namespace

TEST_F(StandInsTest, AVideoTakesTheAppFromTheFrontUntilItIsClosed) {
    showAd(Kind::rewardedVideo);
    EXPECT_FALSE(ads.loaded(Kind::rewardedVideo));
    const long rounds = loop.statistics().rounds;
    loop.comeBack();  // the window comes to the front, with the ad in it
    // 360 calls are six seconds at sixty a second. They pass for the ad and earn the reward, but
    // the loop's own count of rounds stands still.
    for (int i = 0; i < 60 * 6; ++i) loop.round();
    EXPECT_EQ(loop.statistics().rounds, rounds);
    loop.press(100, 1000);
    EXPECT_TRUE(loop.away());
    tapClose();
    EXPECT_FALSE(loop.away());
    EXPECT_EQ(told, (Told{"ready", "shown", "left"}));
    // The tap brings the app back at once, while the signals wait for the next round. A listener
    // of the reward therefore runs after "returned" and before "closed".
    loop.round();
    EXPECT_EQ(told, (Told{"ready", "shown", "left", "returned", "rewarded", "closed"}));
    EXPECT_EQ(loop.stage().over().childCount(), 0);
}

TEST_F(StandInsTest, AVideoClosedTooEarlyGivesNoReward) {
    showAd(Kind::rewardedVideo);
    // Three rounds are far too short for the reward, so "closed" comes without "rewarded" before
    // it.
    loop.round(3);
    loop.adStandIn()->orderClose();
    loop.round();
    EXPECT_EQ(told.back(), "closed");
    EXPECT_EQ(std::count(told.begin(), told.end(), "rewarded"), 0);

    showAd(Kind::rewardedVideo);
    // The order stands in for watching to the end. Nine rounds follow to show that the reward is
    // not repeated while the ad stays open, and that closing does not add a second one.
    loop.adStandIn()->orderReward();
    loop.round(9);  // once only
    loop.adStandIn()->orderClose();
    loop.round();
    EXPECT_EQ(std::count(told.begin(), told.end(), "rewarded"), 1);
    // With no ad on the screen an order is an error and not silently ignored.
    EXPECT_THROW(loop.adStandIn()->orderClose(), Error);
    EXPECT_THROW(loop.adStandIn()->orderReward(), Error);
}

TEST_F(StandInsTest, WithoutAdsLoadsFail) {
    EXPECT_FALSE(ads.show(Kind::interstitial));  // not asked for
    ads.load(Kind::interstitial, "unit");
    // The outcome of a load is told in a round, not from within load(), so a caller may still set
    // up its listeners after asking.
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(ads.show(Kind::interstitial));
    loop.round();
    // This takes away the ad that was ready and also makes the next load fail.
    loop.adStandIn()->orderLoaded(false);
    EXPECT_FALSE(ads.loaded(Kind::interstitial));
    ads.load(Kind::interstitial, "unit");
    loop.round();
    EXPECT_EQ(told, (Told{"ready", "failed"}));
    // The ad becomes available without another load(), so the show below succeeds.
    loop.adStandIn()->orderLoaded(true);
    loop.round();
    EXPECT_TRUE(ads.show(Kind::interstitial));
    // One loaded ad is good for one show. The second call is refused even though the first ad is
    // not on the screen before the next round.
    EXPECT_FALSE(ads.show(Kind::interstitial));
    loop.round();
    EXPECT_TRUE(loop.adStandIn()->onScreen());
}

TEST_F(StandInsTest, ABannerStandsAtTheEdgeWithItsHeight) {
    EXPECT_EQ(ads.height(Kind::banner), 0);
    ads.load(Kind::banner, "unit");
    // The height is known as soon as the banner is asked for, before it has loaded, so a layout
    // can keep the room free.
    const double height = ads.height(Kind::banner);
    EXPECT_EQ(height, 100);
    // Showing a banner early is allowed: it joins the stage hidden and appears by itself once
    // loaded. Its top is then at 1280 - 100 = 1180, and unlike a full screen ad it leaves the app
    // in front.
    ads.show(Kind::banner);
    const DisplayPtr banner = loop.stage().over().childNamed("banner");
    ASSERT_TRUE(banner);
    EXPECT_FALSE(banner->visible());  // not loaded yet
    loop.round();
    EXPECT_TRUE(banner->visible());
    EXPECT_EQ(banner->y(), 1280 - height);
    EXPECT_EQ(banner->width(), 768);
    EXPECT_FALSE(loop.away());

    // A banner 384 wide is centred on the 768 of the stage, so x is (768 - 384) / 2 = 192. The
    // false given to show() puts it at the top edge.
    ads.load(Kind::adaptiveBanner, "unit", 384);
    ads.show(Kind::adaptiveBanner, false);
    const DisplayPtr adaptive = loop.stage().over().childNamed("adaptive banner");
    EXPECT_EQ(adaptive->x(), 192);
    EXPECT_EQ(adaptive->y(), 0);

    // Hiding twice does no harm. A hidden banner keeps its height, while a released one goes back
    // to 0.
    ads.hide(Kind::banner);
    ads.hide(Kind::banner);
    ads.release(Kind::adaptiveBanner);
    EXPECT_EQ(loop.stage().over().childCount(), 0);
    EXPECT_EQ(ads.height(Kind::banner), height);
    EXPECT_EQ(ads.height(Kind::adaptiveBanner), 0);
}

TEST_F(StandInsTest, TheJournalHasWhatOutsideServicesWereTold) {
    loop.analytics().event("button", {{"id", "play"}, {"scene", "start"}});
    loop.analytics().crashLog("LoadTexture");
    loop.review().show({"org.example", "Rate", "No", "Later"});
    EXPECT_TRUE(loop.outside().open("https://example.org"));
    // A refused link returns false but still leaves a line in the journal. The share to an app
    // that is not installed, further down, returns false and leaves none.
    loop.outsideStandIn()->refuseLinks = true;
    EXPECT_FALSE(loop.outside().open("https://example.org"));
    const auto picture = std::make_shared<Bitmap>(20, 20, 0xffffffff);
    EXPECT_TRUE(loop.outside().share("Look!", picture));
    EXPECT_FALSE(loop.outside().share("Look!", nullptr, "org.chat"));
    loop.outsideStandIn()->installedApps = {"org.chat", "draw://"};
    EXPECT_TRUE(loop.outside().share("Look!", nullptr, "org.chat"));
    EXPECT_TRUE(loop.outside().installed("org.draw", "draw://"));
    EXPECT_FALSE(loop.outside().installed("org.other", ""));
    EXPECT_EQ(loop.journal().take(),
              (Told{"event button id=play scene=start", "crash log LoadTexture",
                    "review prompt for org.example: Rate / No / Later", "open https://example.org",
                    "refused https://example.org", "share a picture: Look!", "share to org.chat Look!"}));
    // take() empties the journal, so a second call returns nothing.
    EXPECT_TRUE(loop.journal().take().empty());

    EXPECT_GT(loop.stage().over().childCount(), 0);  // a person sees cards
    // The cards go away by themselves within 200 rounds, a little over three seconds.
    for (int i = 0; i < 200; ++i) loop.round();
    EXPECT_EQ(loop.stage().over().childCount(), 0);
}

TEST(Services, ADesktopHasNoneOfThePhonesOwn) {
    Loop loop({.standIns = false});
    EXPECT_FALSE(loop.ads().supported());
    EXPECT_FALSE(loop.ads().show(Kind::interstitial));
    EXPECT_FALSE(loop.review().supported());
    EXPECT_FALSE(loop.outside().canShare());
    EXPECT_EQ(loop.adStandIn(), nullptr);
}
