#pragma once

#include <functional>
#include <string>

#include "framework/features/activity/AnimationJuggler.h"
#include "framework/features/activity/PhaseGuard.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// The base of every activity: a small game that a host loads, starts, stops and unloads, again and again.
/// An activity says in its constructor what it `needs()`, answers `Run`, puts what it shows on `layer()` and
/// moves it by `juggler()`; all it keeps for `run()` is gone when it is stopped.
///
///     class Bubble : public AnimationInterface {
///     public:
///         explicit Bubble(const Xml& xml)
///             : AnimationInterface("bubble"),
///               sheet_(needs().Sheet(xml)),
///               hum_(needs().Sound(xml.child("hum_sound"))) {}
///
///     protected:
///         void Run() override {
///             const ImagePtr bubble = sheet_.MakeImage("bubble");
///             layer().addChild(bubble);
///             juggler().loop(run(), hum_);
///             juggler().tween(run(), *bubble, 2).y(900).then([this] { onAnimComplete(); });
///         }
///
///     private:
///         const NeededSheet sheet_;
///         const NeededSound hum_;
///     };
class AnimationInterface {
public:
    static constexpr unsigned ANIMATION_HAS_OWN_BACKGROUND = 1;
    static constexpr unsigned ANIMATION_LOWER_BACKGROUND_MUSIC = 2;
    static constexpr unsigned ANIMATION_PLAY_FEEDBACK_ON_START = 4;
    static constexpr unsigned ANIMATION_HAS_AD_BANNER = 8;
    static constexpr unsigned ANIMATION_LEAVES_ADS_TO_HOST =
        16;  // its start: no banner step, no interstitial

    explicit AnimationInterface(std::string name, unsigned attributes = 0);
    AnimationInterface(const AnimationInterface&) = delete;
    AnimationInterface& operator=(const AnimationInterface&) = delete;
    virtual ~AnimationInterface();

    const std::string& name() const { return name_; }
    bool HasOwnBackground() const { return attributes_ & ANIMATION_HAS_OWN_BACKGROUND; }
    virtual bool isAdBannerAllowed() const { return attributes_ & ANIMATION_HAS_AD_BANNER; }
    unsigned bannerHeight() const;  // what to leave free at the bottom
    bool isAnimationActive() const { return isAnimationActive_; }
    bool HasFailed() const { return hasFailed_; }  // an error has ended its last run

    // A visit, as its host drives it. Stopping and unloading bear a second call; loading ends an open visit.
    // A load that fails has reported its error and is unloaded: a scene needs no `onFailure`, as the game
    // gives up the move to it. A run that can't start completes in the next round.
    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr,
              std::function<void()> onFailure = nullptr);
    std::function<void(bool show)> adbannerControlCallback;  // the host's banner switch, or none
    void StartAnimation(Scope& scope, std::function<void()> onAnimationComplete = nullptr);
    Notice<> layerAdded;       // of each run, still empty: the host puts its own things above it
    virtual void Suspend() {}  // the app leaves the front: no round runs until it is back
    virtual void Resume();
    void StopAnimation();
    void Unload();

    // The clock of the game stands while anything holds it. The plain switch is a reason of its own.
    using Pause = AnimationJuggler::Pause;
    void pauseJuggler(Pause reason = Pause::plain) { juggler_.pause(reason); }
    void resumeJuggler(Pause reason = Pause::plain) { juggler_.run(reason); }
    bool jugglerPaused() const { return juggler_.paused(); }

protected:
    // What it loads. A phase that loads late has `Needs` of its own; it may unload them early, else they go
    // with the visit. When they fail, or `onLoadComplete` throws, the run completes.
    Needs& needs() { return needs_; }
    void LoadPhase(Needs& phase, std::function<void()> onLoadComplete);
    /// For a phase that begins at once, by a tap or as another one ends.
    ///     OnTap(run(), next, OrGiveUp([this] { StartParty(); }));
    const PhaseGuard OrGiveUp{[this](const auto& phase) { RunOrGiveUp(phase); }};
    void GiveUp();  // for a phase that tells of its failure

    // What an activity answers.
    virtual void Run() = 0;        // a new run, with an empty layer on the stage
    virtual void Stopped() {}      // the run is over, its layer gone; also when `Run` has thrown
    virtual void HWBackHandler();  // the back key: completes a second later

    // For what is special: after `needs()` are loaded, and once for each such load before they are unloaded.
    virtual void LoadContent(std::function<void()> onLoadComplete) { onLoadComplete(); }
    virtual void UnloadContent() {}

    // What it lives in.
    Scope& visit() { return visit_; }                 // from Load to Unload
    Scope& run() { return run_; }                     // from StartAnimation to StopAnimation
    Container& layer() const { return *layerPtr(); }  // an error without a run
    const ContainerPtr& layerPtr() const;
    AnimationJuggler& juggler() { return juggler_; }  // for all that is played, and the dialogs after it
    Clock& mainJuggler() { return mainJuggler_; }     // goes on during a pause; purges nobody else's
    GlobalGameInfo& gameInfo() const { return gameInfo_; }

    void onAnimComplete();  // done: the host hears the first call of each run
    void Restart();         // a new run for the same host

    double newBackgroundVolume = -1;  // of the lowered music; below 0: a third of what it was
    bool EnableLoadingPage = false;

    // Analytics. Completing also counts for the review prompt and for the scene's task.
    void ReportStartEvent(Parameters params = {}) const;
    void ReportCompletionEvent(Parameters params = {}) const;
    void ReportExitEvent(Parameters params = {}) const;
    void ReportCompletionStatus(bool isSuccess) const;

private:
    void Begin();
    void RunOrGiveUp(const std::function<void()>& phase);
    void RemoveLoadingPage() const;
    void ShowBanner();
    void LowerMusic();
    void HearKey(Key& key);
    void Report(const char* event, Parameters params) const;

    const std::string name_;
    const unsigned attributes_;
    GlobalGameInfo& gameInfo_;

    Needs needs_, content_;  // the latter: `needs_`, then what is special
    Completion<bool> loaded_;
    Notice<> completed_;
    bool isAnimCompleteCalled_ = false;
    bool isAnimationActive_ = false;
    bool hasFailed_ = false;

    AnimationJuggler juggler_;
    Clock mainJuggler_;
    ContainerPtr layer_;
    Scope loading_{nullptr}, visit_{nullptr}, run_{nullptr};
    Scope leaving_{&run_}, failing_{nullptr};
};

}  // namespace game
