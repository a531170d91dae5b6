/*
 * Takes a small activity through loading, starting, pausing, the back key and unloading inside a
 * running test game. The activity moves a quad for two seconds and then reports completion, so the
 * quad's position and a counter show how far a run has come. The completion reaches the test
 * through the callback given at the start. Further tests look at the journal, at the ad banner and
 * at the music volume, which an activity may change for the length of its run.
 */
#include "framework/activity/AnimationInterface.h"

#include <gtest/gtest.h>

#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// A whole activity: a bubble that sinks for two seconds.
class Bubble : public AnimationInterface {
public:
    // Naming these members again under public lets the tests use them even where the base class
    // keeps them protected.
    explicit Bubble(unsigned attributes = 0) : AnimationInterface("bubble", attributes) {}
    using AnimationInterface::newBackgroundVolume;
    using AnimationInterface::onAnimComplete;
    using AnimationInterface::Pause;
    using AnimationInterface::ReportCompletionEvent;
    using AnimationInterface::ReportCompletionStatus;
    using AnimationInterface::ReportExitEvent;
    using AnimationInterface::ReportStartEvent;
    // This is the y of the quad, so it grows while the bubble sinks. -1 stands for a run that has
    // not begun.
    double height() const { return bubble_ ? bubble_->y() : -1; }

protected:
    // Each run makes a new quad. The movement hangs on the activity's own juggler, so a pause of
    // that juggler holds it, and its end is what completes the activity.
    void Run() override {
        bubble_ = std::make_shared<Quad>(100, 100, 0x66ccff);
        layer().addChild(bubble_);
        juggler().tween(run(), *bubble_, 2).y(1200).then([this] { onAnimComplete(); });
    }

private:
    DisplayPtr bubble_;
};

struct Activities : testing::Test {
    GameApp app{{.manufacturer = "android"}};
    Scope host{nullptr};
    int completed = 0;

    // The game has to be running before an activity can be loaded into it.
    Activities() { app.start(); }
    void start(AnimationInterface& activity) {
        activity.Load(host);
        activity.StartAnimation(host, [this] { ++completed; });
    }
    void back() { app.loop.key({.code = Key::back}), app.loop.round(); }
};

TEST_F(Activities, ARunEndsOnceAndComesAgain) {
    Bubble bubble;
    for (int visit = 1; visit <= 3; ++visit) {
        start(bubble);
        app.run(2.1);
        // The movement has completed the run already, so this second report must not count.
        // Stopping and unloading twice are harmless too, and the next visit works as the first
        // did.
        bubble.onAnimComplete();
        EXPECT_EQ(completed, visit);
        bubble.StopAnimation();
        bubble.StopAnimation();
        bubble.Unload();
        bubble.Unload();
        EXPECT_EQ(app.loop.stage().childNamed("bubble"), nullptr);
    }
}

TEST_F(Activities, PlayGoesOnWhenTheLastReasonToPauseIsGone) {
    using Pause = Bubble::Pause;
    Bubble bubble;
    start(bubble);
    app.run(0.5);
    const double height = bubble.height();
    EXPECT_GT(height, 0);
    // Reasons are kept as a set and not counted: one resume takes back exitDialog although it was
    // given twice. coinOffer still holds the play, and the general Resume() does not lift it.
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

    // A pause without a named reason is lifted by a single Resume(), even after two calls.
    bubble.pauseJuggler();
    bubble.pauseJuggler();
    const double paused = bubble.height();
    app.run(0.1);
    EXPECT_EQ(bubble.height(), paused);
    bubble.Resume();
    app.run(0.1);
    EXPECT_GT(bubble.height(), paused);
}

TEST_F(Activities, TheBackKeyCompletesAfterASecond) {
    Bubble bubble;
    start(bubble);
    back();
    app.run(0.5);
    // The second press neither starts the second anew nor completes twice. About 0.9 seconds after
    // the first press nothing has happened, and 0.2 later the run is complete, well before the two
    // seconds of the movement.
    back();
    app.run(0.4);
    EXPECT_EQ(completed, 0);
    app.run(0.2);
    EXPECT_EQ(completed, 1);

    start(bubble);
    back();
    // Stopping also calls off the completion that the key had set going.
    bubble.StopAnimation();
    app.run(2);
    EXPECT_EQ(completed, 1);

    start(bubble);
    app.game->HWClickEnabled = false;  // a dialog asks something
    back();
    // 1.5 seconds are longer than the key's delay but shorter than the movement, so a completion
    // here could come from the key alone.
    app.run(1.5);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(app.loop.over());
    app.game->HWClickEnabled = true;
}

TEST_F(Activities, TellWhatBecameOfThem) {
    Bubble bubble;
    start(bubble);
    // Empties the journal of what the start wrote, so that the lines below are just those of the
    // four reports.
    app.loop.journal().take();
    bubble.ReportStartEvent({{"level", "3"}});
    bubble.ReportCompletionEvent();
    bubble.ReportExitEvent();
    // A failure is an event whose name is made from the activity's own, unlike the three before,
    // which carry it as id.
    bubble.ReportCompletionStatus(false);
    std::string events;
    for (const std::string& line : app.loop.journal().take()) events += line + "; ";
    EXPECT_EQ(events,
              "event activity_start id=bubble level=3; event activity_completion id=bubble; "
              "event activity_exit id=bubble; event bubble_failure id=empty; ");
}

TEST(ActivityBanners, AreThereForThoseWhoWantThem) {
    // Writes into the test's variable by reference, because the app keeps the object itself.
    struct Banner : NoAds {
        explicit Banner(bool& shown) : shown_(shown) {}
        void ShowBannerAd(bool) override { shown_ = true; }
        void HideBannerAd() override { shown_ = false; }
        unsigned BannerHeight() const override { return 90; }
        bool& shown_;
    };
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
    // An activity without the attribute hides a banner it did not show, and gives its height as 0
    // although the banner says 90.
    shown = true;  // somebody else's
    without.StartAnimation(app.scope);
    EXPECT_FALSE(shown);
    EXPECT_EQ(without.bannerHeight(), 0u);
}

TEST_F(Activities, MusicStepsBackMeanwhile) {
    MusicMngr& music = app.info->musicMngr();
    music.ChangeVolume(0.8);
    // -1 stands for no wish, and the music then goes to 0.24, three tenths of 0.8. The wishes 0
    // and 0.1 are taken as they are.
    for (const auto& [wished, lowered] : {std::pair{-1.0, 0.24}, {0.0, 0.0}, {0.1, 0.1}}) {
        Bubble bubble(AnimationInterface::ANIMATION_LOWER_BACKGROUND_MUSIC);
        bubble.newBackgroundVolume = wished;
        bubble.Load(host);
        // A Resume before the start must not lower the music yet, and one after it must not lower
        // it a second time. Unloading brings back 0.8 without a stop before it.
        bubble.Resume();  // the app was away while it loaded
        EXPECT_NEAR(music.CurrentVolume(), 0.8, 1e-9);
        start(bubble);
        EXPECT_NEAR(music.CurrentVolume(), lowered, 1e-9);
        bubble.Resume();
        EXPECT_NEAR(music.CurrentVolume(), lowered, 1e-9);
        bubble.Unload();
        EXPECT_NEAR(music.CurrentVolume(), 0.8, 1e-9);
    }
}

}  // namespace
}  // namespace game
