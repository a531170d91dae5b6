/*
 * Drives activities through their whole life: load, start, pause, completion, stop and unload.
 * Bubble is a finished activity that completes itself after two seconds, while Puppet runs
 * whatever a test puts into onRun and onLoad. The Activities fixture owns the app, the host scope
 * and the count of completions; its start() loads, waits and then starts, since loading ends in a
 * later round. The last tests look at what an activity does to its surroundings: the ad banner and
 * the volume of the music.
 */
#include "framework/features/activity/AnimationInterface.h"

#include <gtest/gtest.h>

#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// A whole activity: a bubble that sinks for two seconds.
class Bubble : public AnimationInterface {
public:
    // The using declarations below make these members callable from the tests, whatever access
    // they have in the base class.
    explicit Bubble(unsigned attributes = 0) : AnimationInterface("bubble", attributes) {}
    using AnimationInterface::newBackgroundVolume;
    using AnimationInterface::onAnimComplete;
    using AnimationInterface::Pause;
    using AnimationInterface::ReportCompletionEvent;
    using AnimationInterface::ReportCompletionStatus;
    using AnimationInterface::ReportExitEvent;
    using AnimationInterface::ReportStartEvent;
    // Gives -1 until Run has made the quad.
    double height() const { return bubble_ ? bubble_->y() : -1; }

protected:
    void Run() override {
        bubble_ = std::make_shared<Quad>(100, 100, 0x66ccff);
        layer().addChild(bubble_);
        // The tween belongs to run(), so it ends with the run, and its last step reports
        // completion.
        juggler().tween(run(), *bubble_, 2).y(1200).then([this] { onAnimComplete(); });
    }

private:
    DisplayPtr bubble_;
};

/// One that does what a test tells it.
class Puppet : public AnimationInterface {
public:
    explicit Puppet(unsigned attributes = 0) : AnimationInterface("puppet", attributes) {}
    using AnimationInterface::layer;
    using AnimationInterface::LoadPhase;
    using AnimationInterface::mainJuggler;
    using AnimationInterface::needs;
    using AnimationInterface::OrGiveUp;
    using AnimationInterface::run;

    // Hooks that a test replaces before loading; by default they do nothing.
    std::function<void()> onRun = [] {}, onLoad = [] {};
    int loads = 0;  // that are not unloaded

protected:
    void LoadContent(std::function<void()> done) override {
        ++loads;
        // Even with a delay of 0 the answer comes from the clock and not from inside Load. onLoad
        // goes first, so when it throws, done is not called.
        Loop::current().time().call(visit(), 0, [this, done] { onLoad(), done(); });
    }
    void Run() override { onRun(); }
    void UnloadContent() override { --loads; }
};

struct Activities : testing::Test {
    GameApp app{{.manufacturer = "android"}};
    Scope host{nullptr};
    int completed = 0;

    Activities() { app.start(); }
    // Goes through a full visit up to the running state. It may be called on an activity that is
    // still open, as loading ends the earlier visit.
    void start(AnimationInterface& activity) {
        bool loaded = false;
        activity.Load(host, [&loaded] { loaded = true; });
        EXPECT_TRUE(app.waitFor([&loaded] { return loaded; }));
        activity.StartAnimation(host, [this] { ++completed; });
    }
    // The extra round lets the key press reach its handler before the test goes on.
    void back() { app.loop.key({.code = Key::back}), app.loop.round(); }
};

TEST_F(Activities, ARunEndsOnceAndComesAgain) {
    Bubble bubble;
    for (int visit = 1; visit <= 3; ++visit) {
        start(bubble);
        // The tween takes 2 seconds, so by now it has reported completion itself; the call after
        // it is a second report and must not raise the count.
        app.run(2.1);
        bubble.onAnimComplete();
        EXPECT_EQ(completed, visit);
        bubble.StopAnimation();
        // Stopping and unloading are repeated on purpose: a second call must be harmless, and the
        // next pass must still be able to load the same object.
        bubble.StopAnimation();
        bubble.Unload();
        bubble.Unload();
        EXPECT_EQ(app.loop.stage().childNamed("bubble"), nullptr);
    }
}

// Named reasons to pause are kept as a set and not counted. exitDialog is given twice and lifted
// by one call, yet coinOffer still holds the bubble, and a plain Resume() does not lift it.
TEST_F(Activities, PlayGoesOnWhenTheLastReasonToPauseIsGone) {
    using Pause = Bubble::Pause;
    Bubble bubble;
    start(bubble);
    app.run(0.5);
    const double height = bubble.height();
    EXPECT_GT(height, 0);
    bubble.pauseJuggler(Pause::exitDialog);
    bubble.pauseJuggler(Pause::exitDialog);
    bubble.pauseJuggler(Pause::coinOffer);
    bubble.resumeJuggler(Pause::exitDialog);
    bubble.Resume();  // the app was away meanwhile
    app.run(0.5);
    EXPECT_EQ(bubble.height(), height);
    bubble.resumeJuggler(Pause::coinOffer);
    app.run(0.1);
    EXPECT_GT(bubble.height(), height);

    // A pause without a reason is the one that Resume() lifts, and two such calls still need a
    // single Resume().
    bubble.pauseJuggler();
    bubble.pauseJuggler();
    const double paused = bubble.height();
    app.run(0.1);
    EXPECT_EQ(bubble.height(), paused);
    bubble.Resume();
    app.run(0.1);
    EXPECT_GT(bubble.height(), paused);
}

// Completion follows the first press by one second. The second press, at 0.5, does not start the
// second anew: nothing has happened at 0.9, and at 1.1 there is exactly one completion.
TEST_F(Activities, TheBackKeyCompletesAfterASecond) {
    Bubble bubble;
    start(bubble);
    back();
    app.run(0.5);
    back();
    app.run(0.4);
    EXPECT_EQ(completed, 0);
    app.run(0.2);
    EXPECT_EQ(completed, 1);

    start(bubble);
    back();
    // Stopping the run drops a completion that is still pending, so the count stays at 1.
    bubble.StopAnimation();
    app.run(2);
    EXPECT_EQ(completed, 1);

    start(bubble);
    app.game->HWClickEnabled = false;  // a dialog asks something
    back();
    app.run(1.5);
    EXPECT_EQ(completed, 1);
    // The press must not close the app either while the key is switched off.
    EXPECT_FALSE(app.loop.over());
    app.game->HWClickEnabled = true;

    start(bubble);
    int taken = 0;
    // Whoever has taken the back key gets the press in place of the activity, so taken rises and
    // completed does not.
    GlobalGameInfo::Instance().backKey().Take(app.scope, [&taken] { ++taken; });  // one that it closes
    back();
    app.run(1.5);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(taken, 1);

    start(bubble);
    back();
    // An advertisement that comes up after the press calls off the pending completion.
    app.loop.ads().shown.tell(AdNetwork::Kind::rewardedVideo);  // it may have bought another life
    app.run(1.5);
    EXPECT_EQ(completed, 1);
}

TEST_F(Activities, TheMainClockOutlivesAPurgeOfTheLoops) {
    Bubble bubble;
    start(bubble);
    back();
    // Purging the loop's clock while the one-second delay is pending must not lose the completion,
    // since that delay runs on the main clock.
    app.loop.clock().purge();
    app.run(1.1);
    EXPECT_EQ(completed, 1);
}

TEST_F(Activities, LoadingEndsAnOpenVisit) {
    Puppet puppet;
    const NeededSheet sheet = puppet.needs().Sheet("toys");
    puppet.onRun = [&] { puppet.layer().addChild(sheet.MakeImage("star")); };
    // Noted before anything is loaded, so that the last line can show that the sheet's textures
    // were released again.
    const long textures = app.loop.statistics().textures;
    start(puppet);
    // Loading while the visit is open closes it first: the activity is no longer active and asking
    // for its layer throws.
    puppet.Load(host);
    EXPECT_FALSE(puppet.isAnimationActive());
    EXPECT_THROW(puppet.layer(), Error);
    start(puppet);
    // Three loads have been asked for by now, but the earlier visits were unloaded on the way, so
    // the balance is 1 and not 3.
    EXPECT_EQ(puppet.loads, 1);
    puppet.Unload();
    puppet.Unload();
    EXPECT_EQ(puppet.loads, 0);
    EXPECT_EQ(app.loop.statistics().textures, textures);
}

// Breaks an activity at different points of its life and expects one error each time, with the
// stage cleared of its layer. The last case throws from a timer callback; OrGiveUp wraps it so
// that the error ends the activity like the others.
TEST_F(Activities, WhatFailsEndsTheVisitWithOneMessage) {
    const auto stumble = [] { throw Error("stumbles"); };
    Needs lost, fine;
    // This sheet cannot be loaded, while "toys" can, so one phase fails over its needs and the
    // other in its own start function.
    lost.Sheet("lost");
    fine.Sheet("toys");
    const struct {
        const char* name;
        std::function<void(Puppet&)> harm;
        // True when loading itself succeeds and the failure comes later, during the run.
        bool loads;
    } cases[] = {
        {"a need", [](Puppet& p) { p.needs().Picture("lost.png"); }, false},
        {"its own load", [&](Puppet& p) { p.onLoad = stumble; }, false},
        {"the start", [&](Puppet& p) { p.onRun = stumble; }, true},
        {"a phase's need", [&](Puppet& p) { p.onRun = [&] { p.LoadPhase(lost, [] { FAIL(); }); }; }, true},
        {"a phase's start", [&](Puppet& p) { p.onRun = [&] { p.LoadPhase(fine, stumble); }; }, true},
        {"a phase that begins at once",
         [&](Puppet& p) { p.onRun = [&] { p.mainJuggler().call(p.run(), 0.1, p.OrGiveUp(stumble)); }; },
         true},
    };
    int errors = 0;
    app.loop.crashed.listen(app.scope, [&errors] { ++errors; });
    for (const auto& [name, harm, loads] : cases) {
        Puppet puppet;
        harm(puppet);
        // errors and completed are shared by the cases and must start again from zero; failed
        // belongs to this pass.
        int failed = errors = completed = 0;
        puppet.Load(
            host, [&] { puppet.StartAnimation(host, [this] { ++completed; }); }, [&] { ++failed; });
        app.run(1);
        EXPECT_EQ(errors, 1) << name;
        // A run that breaks down still reports completion, so its host is not left waiting. When
        // loading fails, the failure callback is called instead.
        EXPECT_EQ(completed, loads) << name;
        EXPECT_EQ(failed, !loads) << name;
        // Content that was loaded stays loaded after a failed run until Unload is called; after a
        // failed load nothing is left to unload.
        EXPECT_EQ(puppet.loads, loads) << name;
        EXPECT_EQ(app.loop.stage().childNamed("puppet"), nullptr) << name;
        puppet.Unload();
        // Unload also gives back what a phase had loaded on top of the activity's own needs.
        EXPECT_FALSE(fine.isLoaded()) << name;
    }
}

// Leaving the app silences the loops of the run, and coming back starts them again on the same
// channels. The absence is repeated, so a loop must survive being restored more than once.
TEST_F(Activities, LoopsOfTheRunComeBackWithTheApp) {
    Puppet puppet;
    const NeededSound hum = puppet.needs().Sound("audio/short.mp3");
    SoundsGroupInterface& band = puppet.needs().SharedSounds("activity_fail_sounds");
    start(puppet);
    const ChannelPtr humming = hum.PlayLoop(puppet.run()), playing = band.PlayRandomLoop(puppet.run());
    const ChannelPtr stopped = hum.PlayLoop(puppet.run());
    humming->setVolume(0.25);
    for (int times = 0; times < 2; ++times) {
        app.loop.leave();
        EXPECT_TRUE(app.loop.sounds().playing().empty());
        // Stopped while the app is away, this loop must not be revived with the others.
        stopped->stop();
        app.loop.comeBack();
        app.run(3);
        EXPECT_TRUE(humming->playing() && playing->playing());
        EXPECT_FALSE(stopped->playing());
    }
    // The volume set before the first absence has survived both restarts.
    EXPECT_EQ(humming->volume(), 0.25);
    app.loop.leave();
    // The run ends while the app is away, so its loops no longer have an owner and must stay
    // silent on return.
    puppet.StopAnimation();
    app.loop.comeBack();
    app.run(0.1);
    EXPECT_FALSE(humming->playing() || playing->playing());
}

TEST_F(Activities, TellWhatBecameOfThem) {
    Bubble bubble;
    start(bubble);
    // Empties the journal, so that events from starting up do not mix with those under test.
    app.loop.journal().take();
    bubble.ReportStartEvent({{"level", "3"}});
    bubble.ReportCompletionEvent();
    bubble.ReportExitEvent();
    bubble.ReportCompletionStatus(false);
    std::string events;
    for (const std::string& line : app.loop.journal().take()) events += line + "; ";
    // The first three events carry the activity's name as their id, followed by any extra
    // parameters. The completion status puts the name into the event itself and leaves the id
    // empty.
    EXPECT_EQ(events,
              "event activity_start id=bubble level=3; event activity_completion id=bubble; "
              "event activity_exit id=bubble; event bubble_failure id=empty; ");
}

TEST(ActivityBanners, AreThereForThoseWhoWantThem) {
    // An ad wrapper that notes whether the banner is up and counts requests for interstitials,
    // answering each with false.
    struct Banner : NoAds {
        explicit Banner(bool& shown) : shown_(shown) {}
        void ShowBannerAd(bool) override { shown_ = true; }
        void HideBannerAd() override { shown_ = false; }
        unsigned BannerHeight() const override { return 90; }
        bool ShowInterstitialAd() override { return ++interstitials, false; }
        int interstitials = 0;
        bool& shown_;
    };
    // Declared before the app, so that it outlives the wrapper that holds a reference to it.
    bool shown = false;
    AppInput ads;
    ads.adWrapperClass = [&shown](const auto&, auto&, auto&) { return std::make_unique<Banner>(shown); };
    GameApp app({.manufacturer = "android"}, {}, ads);
    app.start();
    Bubble with(AnimationInterface::ANIMATION_HAS_AD_BANNER), without;
    with.StartAnimation(app.scope);
    EXPECT_TRUE(shown);
    EXPECT_EQ(with.bannerHeight(), 90u);
    with.StopAnimation();
    EXPECT_FALSE(shown);
    shown = true;  // somebody else's
    without.StartAnimation(app.scope);
    // An activity without the banner attribute takes down a banner it did not put up.
    EXPECT_FALSE(shown);
    EXPECT_EQ(without.bannerHeight(), 0u);

    // A reference and not a copy, so the later comparison reads the current count. The cast relies
    // on the factory above, which makes a Banner.
    const int& interstitials = static_cast<Banner*>(app.info->adWrapper())->interstitials;
    EXPECT_EQ(interstitials, 2);
    shown = true;
    // With this attribute the activity neither hides the banner nor adds an interstitial request
    // to the two already made.
    Bubble quiet(AnimationInterface::ANIMATION_LEAVES_ADS_TO_HOST);
    quiet.StartAnimation(app.scope);
    EXPECT_TRUE(shown);
    EXPECT_EQ(interstitials, 2);
}

TEST_F(Activities, MusicStepsBackMeanwhile) {
    MusicMngr& music = app.info->musicMngr();
    music.ChangeVolume(0.8);
    // A negative wish means the default lowering: 0.24 is three tenths of the 0.8 set above. Zero
    // and positive wishes are taken as the volume itself, so 0.0 mutes the music and 0.1 gives
    // 0.1.
    for (const auto& [wished, lowered] : {std::pair{-1.0, 0.24}, {0.0, 0.0}, {0.1, 0.1}}) {
        Bubble bubble(AnimationInterface::ANIMATION_LOWER_BACKGROUND_MUSIC);
        bubble.newBackgroundVolume = wished;
        bubble.Load(host);
        bubble.Resume();  // the app was away while it loaded
        // Loading alone must not touch the music, not even when Resume() comes in between; the
        // lowering belongs to the run.
        EXPECT_NEAR(music.CurrentVolume(), 0.8, 1e-9);
        start(bubble);
        EXPECT_NEAR(music.CurrentVolume(), lowered, 1e-9);
        bubble.Resume();
        // Resuming a run must not lower the music a second time, which would take 0.24 down to
        // 0.072.
        EXPECT_NEAR(music.CurrentVolume(), lowered, 1e-9);
        // Unloading without stopping first still restores the volume.
        bubble.Unload();
        EXPECT_NEAR(music.CurrentVolume(), 0.8, 1e-9);
    }
}

TEST_F(Activities, TheQuietestWishForTheMusicHolds) {
    MusicMngr& music = app.info->musicMngr();
    Scope first{nullptr}, second{nullptr};
    music.Stop();
    // Asked for while the music is off; the wish must be kept and hold for the channel that Play
    // starts afterwards.
    music.Lower(first, 0.2);
    music.Play();  // switched on meanwhile
    const ChannelPtr channel = app.loop.sounds().playing().back().second;
    // Divides out the volume scale from the settings, so the numbers below are plain music
    // volumes.
    const auto heard = [&] { return channel->volume() / app.info->setting().MusicVolumeScale(); };
    EXPECT_NEAR(heard(), 0.1, 1e-9);
    // Lower takes a factor and LowerTo a volume. From 0.5 the first wish gives 0.5 * 0.2 = 0.1,
    // which is quieter than 0.25 and therefore holds until its scope ends.
    music.LowerTo(second, 0.25);
    EXPECT_NEAR(heard(), 0.1, 1e-9);
    first.end();  // not in the order in which they came
    EXPECT_NEAR(heard(), 0.25, 1e-9);
    // With the last wish gone the music is back at its own 0.5.
    second.end();
    EXPECT_NEAR(heard(), 0.5, 1e-9);
}

}  // namespace
}  // namespace game
