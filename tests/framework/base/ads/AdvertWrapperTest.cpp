#include "framework/base/ads/AdvertWrapper.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

using Lines = std::vector<std::string>;

AppInput inputWithAds() {
    AppInput input;
    input.adWrapperClass = [](const auto& operatingSystems, const auto& setting, auto&) {
        return std::make_unique<AdvertWrapper>(operatingSystems, setting);
    };
    return input;
}

/// A phone whose first ads are loaded.
struct AdApp : support::TestApp {
    explicit AdApp(const char* manufacturer = "android", const Change& change = {})
        : TestApp({.manufacturer = manufacturer}, change, inputWithAds()) {
        // Drops the lines of the first loads, so that a test sees only its own. The run after it
        // gives these loads time to end.
        told();
        run(0.1);
    }

    AdWrapperInterface& ads() { return *info->adWrapper(); }
    AdStandIn& network() { return *loop.adStandIn(); }
    // Takes the whole journal, so a second call returns only newer lines, and lines of other kinds
    // are lost to the test.
    Lines told() {
        Lines lines = loop.journal().take();
        std::erase_if(lines, [](const std::string& line) { return !line.starts_with("ad "); });
        return lines;
    }
    // Runs before the order as well, so a test may call it straight after asking for an ad.
    void close() {
        run(0.1);
        network().orderClose();
        run(0.1);
    }
    // All callbacks append to the one string, so it also shows the order in which they were
    // called.
    auto write(const char* what) {
        return [this, what] { heard += what; };
    }

    std::string heard;
};

TEST(AdvertWrapper, NeedsAPhoneWithAdUnits) {
    const auto ids = [](const char* banner, const char* interstitial) {
        return [=](const Xml& data) {
            const Xml admob = data.child("os_info").child("android").child("admob");
            admob.set("banner_id", banner);
            admob.set("interstitial_id", interstitial);
        };
    };
    // One of the two ids is enough, but they are written only to the android element, so ios and
    // linux stay unsupported in spite of them.
    const struct {
        const char* manufacturer;
        support::TestApp::Change change;
        bool isSupported;
    } cases[] = {
        {"android", ids("b", "i"), true}, {"android", ids("b", ""), true}, {"android", ids("", "i"), true},
        {"android", ids("", ""), false},  {"ios", ids("b", "i"), false},   {"linux", ids("b", "i"), false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        AdApp app(one.manufacturer, one.change);
        AdWrapperInterface& ads = app.ads();
        EXPECT_EQ(ads.IsAdmobSupported(), one.isSupported);
        EXPECT_EQ(ads.HasRewardedVideo(), one.isSupported);
        EXPECT_EQ(ads.BannerHeight() > 0, one.isSupported);
        if (one.isSupported) continue;

        ads.ShowBannerAd();
        ads.ShowAdaptiveBanner(100, 20);
        EXPECT_EQ(ads.CurrentBannerHeight(), 0u);
        // Each returns false, so || goes on to the next and all three calls are made.
        EXPECT_FALSE(ads.ShowInterstitialAd() || ads.ShowInterstitialWelcomeAd() || ads.LoadRewardedVideo());
        EXPECT_FALSE(ads.ShowRewardedVideo(app.scope, app.write("r"), app.write("n"), app.write("c")));
        app.run(0.1);
        // Not even the callback for a missing video is told; the false result is the only answer.
        EXPECT_EQ(app.heard, "");
        EXPECT_EQ(app.told(), Lines{});
    }
}

TEST(AdvertWrapper, BannersComeAndGo) {
    AdApp app;
    AdWrapperInterface& ads = app.ads();
    EXPECT_EQ(ads.BannerHeight(), 100u);
    ads.ShowBannerAd();
    EXPECT_EQ(ads.CurrentBannerHeight(), 100u);
    ads.HideBannerAd();
    ads.HideBannerAd();
    EXPECT_EQ(ads.CurrentBannerHeight(), 0u);
    EXPECT_EQ(app.told(), (Lines{"ad shown banner", "ad hidden banner"}));

    ads.ShowAdaptiveBanner(384, 100, false);
    app.run(0.1);
    EXPECT_EQ(ads.CurrentBannerHeight(), 100u);
    const DisplayPtr banner = app.loop.stage().over().children().back();
    // The height reported above is 100 although the banner's picture is only 61 high.
    EXPECT_EQ(banner->bounds(), (Rect{192, 0, 384, 61}));
    ads.HideAdaptiveBanner();
    EXPECT_EQ(ads.CurrentBannerHeight(), 0u);

    app.told();
    ads.ShowAdaptiveBanner(384, 100);
    // Hidden before its load has ended, the banner must not turn up later, so the journal has the
    // load but no showing.
    ads.HideAdaptiveBanner();
    app.run(0.1);
    EXPECT_EQ(app.told(), Lines{"ad load adaptive banner test-banner"}) << "its screen has been left";

    ads.ShowBannerAd();
    ads.DestoryBannerAd();
    ads.ShowBannerAd();
    EXPECT_EQ(ads.CurrentBannerHeight(), 0u) << "gone for good";
}

TEST(AdvertWrapper, InterstitialsComeByTheRule) {
    AdApp app;
    AdWrapperInterface& ads = app.ads();
    ads.BlockInterstitialAd();
    EXPECT_FALSE(ads.ShowInterstitialAd());
    ads.UnblockInterstitialAd();
    // The call returns the frequency that held before: 3 here, 3 again for the first 2 below, then
    // 2. As the third request is the one due, the 5 has not raised the frequency above 3, and the
    // blocked request was not counted.
    EXPECT_EQ(ads.UpdateFrequencyAdIfInterstitialAdInjected(5), 3u);
    EXPECT_FALSE(ads.ShowInterstitialAd());
    EXPECT_FALSE(ads.ShowInterstitialAd());
    EXPECT_TRUE(ads.ShowInterstitialAd()) << "the third one that counts";
    app.close();
    EXPECT_EQ(app.told(), (Lines{"ad shown interstitial", "ad closed interstitial"}));
    EXPECT_EQ(ads.UpdateFrequencyAdIfInterstitialAdInjected(2), 3u);
    EXPECT_EQ(ads.UpdateFrequencyAdIfInterstitialAdInjected(2), 2u);

    // Without a loaded one the requests only start a load, one at a time.
    const Lines load = {"ad load interstitial test-interstitial"};
    app.network().orderLoaded(false);
    // Two requests leave one line, as the second finds the load still running. After the run that
    // load has failed, so the next pass starts another.
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(ads.ShowInterstitialAd());
        EXPECT_FALSE(ads.ShowInterstitialAd());
        EXPECT_EQ(app.told(), load);
        app.run(0.1);
    }
    app.network().orderLoaded(true);
    app.run(0.1);
    EXPECT_FALSE(ads.ShowInterstitialAd());
    // The frequency is 2 by now, so the second request with an ad at hand is due.
    EXPECT_TRUE(ads.ShowInterstitialAd());
}

TEST(AdvertWrapper, TheWelcomeAdKnowsNoRule) {
    AdApp app;
    AdWrapperInterface& ads = app.ads();
    ads.BlockInterstitialAd();
    EXPECT_TRUE(ads.ShowInterstitialWelcomeAd());
    app.close();
    // None is loaded after the close, and this request doesn't start a load as ShowInterstitialAd
    // would.
    EXPECT_FALSE(ads.ShowInterstitialWelcomeAd());
    EXPECT_EQ(app.told(), (Lines{"ad shown interstitial", "ad closed interstitial"})) << "no load";
    // The counter is untouched, so a welcome ad doesn't bring the next interstitial nearer.
    EXPECT_EQ(app.loop.stores().named("AdvertiseSetting").get("advertiseCounter"), Value(0));
}

TEST(AdvertWrapper, AVideoPaysWhoeverAskedForIt) {
    AdApp app;
    AdWrapperInterface& ads = app.ads();
    const Lines load = {"ad load rewarded video test-video"};
    const auto show = [&](Scope& scope) {
        return ads.ShowRewardedVideo(scope, app.write("reward "), app.write("none "), app.write("closed "));
    };
    const auto heard = [&app] { return std::exchange(app.heard, ""); };

    EXPECT_TRUE(show(app.scope));
    // The first request holds the video, so this one is answered at once through its callback for
    // no video. It returns true all the same, and the callbacks of the first asker stay in place.
    EXPECT_TRUE(show(app.scope)) << "a second tap";
    EXPECT_EQ(heard(), "none ");
    app.run(0.1);
    app.network().orderReward();
    app.close();
    EXPECT_EQ(heard(), "reward closed ");
    EXPECT_TRUE(ads.LoadRewardedVideo()) << "the next one came by itself";

    EXPECT_TRUE(show(app.scope));
    app.close();
    EXPECT_EQ(heard(), "closed ") << "not seen to its end";
    // Brings no callbacks, so a word heard after it would be a leftover from the video before.
    EXPECT_TRUE(ads.ShowRewardedVideo(app.scope, nullptr));
    app.run(0.1);
    app.network().orderReward();
    app.close();
    EXPECT_EQ(heard(), "") << "each is told once";

    {
        // This scope ends with the block, before the reward and the close. The video goes on, but
        // its callbacks are dropped.
        Scope gone{nullptr};
        EXPECT_TRUE(show(gone));
    }
    app.run(0.1);
    app.network().orderReward();
    app.close();
    EXPECT_EQ(heard(), "") << "the asker has gone";

    app.network().orderLoaded(false);
    app.told();
    EXPECT_FALSE(ads.HasRewardedVideo());
    // The wrapper's own HasRewardedVideo only looks; it starts no load.
    EXPECT_EQ(app.told(), Lines{});
    // Without a callback for no video the result is false. With one, as in the next call, the
    // callback is told and the result is true.
    EXPECT_FALSE(ads.ShowRewardedVideo(app.scope, app.write("reward ")));
    EXPECT_TRUE(show(app.scope));
    EXPECT_EQ(heard(), "none ");
    EXPECT_EQ(app.told(), load) << "one load at a time";
    app.run(0.1);
    // Returns false because nothing is loaded yet, though it does start a new load.
    EXPECT_FALSE(ads.LoadRewardedVideo());
    EXPECT_EQ(app.told(), load) << "after one that failed";
}

TEST(AdvertWrapper, NothingElseIsHeardOnTheWayToAVideo) {
    AdApp app;
    for (const char* name : {"film ", "exit "}) {
        const auto button = std::make_shared<Quad>(100, 100);
        // childCount is 0 and then 1 here, which gives x 0 and 300. After addChild it is 1 and 2,
        // the numbers of the touches lifted below.
        button->setX(app.loop.stage().childCount() * 300);
        app.loop.stage().addChild(button);
        button->touched.listen(app.scope, [&app, name](TouchEvent& event) {
            const Touch* touch = event.on(event.listener, Touch::ended);
            if (touch && touch->isTap()) app.heard += name, app.ads().ShowRewardedVideo(app.scope, nullptr);
        });
        app.loop.press(button->x() + 50, 50, app.loop.stage().childCount());
    }
    app.loop.listenToKeys(app.scope, 0, app.write("back "));
    app.run(0.1);
    // No round runs between these three. The first lift asks for the video, and from then on the
    // other lift and the back key must go unheard.
    app.loop.lift(1), app.loop.lift(2), app.loop.key({.code = Key::back});
    app.close();
    EXPECT_EQ(app.heard, "film ");
}

TEST(AdvertWrapper, ARewardMayComeAfterTheClose) {
    AdApp app;
    app.ads().ShowRewardedVideo(app.scope, app.write("reward "), nullptr, app.write("closed "));
    app.close();
    // The reward callback has to outlive the close, but it is used up by the first call, so the
    // second pays nothing.
    app.network().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    app.network().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(app.heard, "closed reward ");
}

TEST(AdvertWrapper, WhoFindsNoVideoAsksForOne) {
    AdApp app;
    app.network().orderLoaded(false);
    for (int failed = 0; failed < 2; ++failed) {
        app.told();
        // Unlike the wrapper's method, this one starts a load when it finds no video, and the
        // second call finds that load running. Once it has failed, the next pass asks anew.
        EXPECT_FALSE(GameInfo::gloablGameInfo().HasRewardedVideo());
        EXPECT_FALSE(GameInfo::gloablGameInfo().HasRewardedVideo());
        EXPECT_EQ(app.told(), Lines{"ad load rewarded video test-video"});
        app.run(0.1);
    }
}

}  // namespace
}  // namespace game
