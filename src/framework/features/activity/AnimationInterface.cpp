/*
 * Takes a game through a visit: Load fetches its content, StartAnimation runs it on a fresh layer,
 * StopAnimation ends the run and Unload gives the content back. What belongs to a run hangs on
 * run_ or the two jugglers, which StopAnimation ends and purges. An error in a guarded phase leads
 * to GiveUp, which stops the game and then reports to the host through completed_, as a normal end
 * does.
 */
#include "framework/features/activity/AnimationInterface.h"

#include "framework/base/services/RateWrapper.h"
#include "framework/features/info/Screens.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

namespace {

constexpr double LOWERED_MUSIC = 0.3;  // of its volume

}  // namespace

AnimationInterface::AnimationInterface(std::string name, unsigned attributes)
    : name_(std::move(name)), attributes_(attributes), gameInfo_(GameInfo::gloablGameInfo()) {
    content_.Chosen([this]() -> Needs& { return needs_; });
    // visit_ ends before UnloadContent, so what hangs on the visit is over before the content
    // goes.
    content_.Other([this](Scope&, std::function<void()> done) { LoadContent(std::move(done)); },
                   [this] { visit_.end(), UnloadContent(); });
}

AnimationInterface::~AnimationInterface() = default;

unsigned AnimationInterface::bannerHeight() const {
    return isAdBannerAllowed() ? gameInfo_.bannerHeight() : 0;
}

// The visit

void AnimationInterface::Load(Scope& scope, std::function<void()> onLoadComplete,
                              std::function<void()> onFailure) {
    // Has to come before the loading page is put up, because Unload takes that page away.
    Unload();
    if (EnableLoadingPage) Supplies::instance()->AddLoadingAnimation();
    // Kept before the loading begins, so an answer that comes at once finds its listener.
    loaded_.Keep(scope, [onLoadComplete, onFailure](bool isThere) {
        if (const auto& callback = isThere ? onLoadComplete : onFailure) callback();
    });
    content_.Load(
        loading_, [this] { loaded_.Tell(true); },
        [this] {
            // After a success the page stays until the run's first frame; after a failure no run
            // would remove it.
            RemoveLoadingPage();
            loaded_.Tell(false);
        });
}

// Loads more content during a run, and belongs to run_. A failed load, or an error in the
// callback, ends the game through GiveUp.
void AnimationInterface::LoadPhase(Needs& phase, std::function<void()> onLoadComplete) {
    phase.Follow(needs_);
    phase.Load(
        run_, [this, onLoadComplete] { RunOrGiveUp(onLoadComplete); }, [this] { GiveUp(); });
}

void AnimationInterface::StartAnimation(Scope& scope, std::function<void()> onAnimationComplete) {
    StopAnimation();
    // Only the new host is to hear this run. Restart leaves this out and so keeps its listener.
    completed_.dropAll();
    if (onAnimationComplete) completed_.listen(scope, std::move(onAnimationComplete));
    Begin();
}

void AnimationInterface::Restart() {
    StopAnimation();
    Begin();
}

void AnimationInterface::Begin() {
    Loop& loop = Loop::current();
    const bool showsAds = !(attributes_ & ANIMATION_LEAVES_ADS_TO_HOST);
    isAnimCompleteCalled_ = false;
    isAnimationActive_ = true;
    hasFailed_ = false;
    if (attributes_ & ANIMATION_PLAY_FEEDBACK_ON_START) gameInfo_.soundMngr().PlayFeedbackSound();
    if (showsAds) ShowBanner();
    if (attributes_ & ANIMATION_LOWER_BACKGROUND_MUSIC) LowerMusic();
    loop.listenToKeys(run_, 1, [this](Key& key) { HearKey(key); });
    juggler_.runAnew();
    loop.stage().frame.listen(run_, [this](double seconds) {  // not on the loop's clock, which others purge
        juggler_.advance(seconds);
        mainJuggler_.advance(seconds);
    });
    layer_ = std::make_shared<Container>();
    layer_->name = name_;
    gameInfo_.stage().addChild(layer_);
    LetFingersGo();
    layerAdded.tell();
    // Waits until the first frame advances the juggler, so the page still covers the game while
    // Run sets it up.
    mainJuggler_.call(run_, 0, [this] { RemoveLoadingPage(); });
    if (showsAds) gameInfo_.ShowInterstitialAd();
    // Comes last: Run finds its layer and listeners in place, and if it throws, GiveUp needs
    // isAnimationActive_ to be set.
    RunOrGiveUp([this] { Run(); });
}

void AnimationInterface::RunOrGiveUp(const std::function<void()>& phase) {
    try {
        if (phase) phase();
    } catch (...) {
        reportUncaughtError();
        GiveUp();
    }
}

/// From now on nothing moves or is touched. The rest waits until whoever began the phase is through: it may
/// be a piece of the game, or the host, which can't move before.
void AnimationInterface::GiveUp() {
    if (!isAnimationActive_) return;
    // isAnimationActive_ stays true here, or the StopAnimation below would return before it
    // disposes of the layer.
    hasFailed_ = true;
    run_.end();
    layer_->removeFromParent();
    // Neither run_ nor a juggler could carry this call: run_ has just ended, and with it the
    // frames that advance both jugglers.
    Loop::current().time().call(failing_, 0, [this] {
        StopAnimation();
        onAnimComplete();
    });
}

void AnimationInterface::StopAnimation() {
    failing_.end();
    run_.end();
    juggler_.purge();
    mainJuggler_.purge();
    // What stands above is done even when no game runs. The flag falls before the rest, so a
    // StopAnimation called from Stopped ends here.
    if (!std::exchange(isAnimationActive_, false)) return;
    if (isAdBannerAllowed()) gameInfo_.HideAdBanner();
    layer_->dispose();
    layer_ = nullptr;
    IgnoreDoubleTap();
    needs_.Rest();
    // Guarded, so that an error in Stopped doesn't keep Unload from giving the content back.
    runGuarded([this] { Stopped(); });
}

void AnimationInterface::Unload() {
    StopAnimation();
    visit_.end();
    content_.Unload();
    RemoveLoadingPage();  // still there when the run ended within its first frame, or never began
}

void AnimationInterface::RemoveLoadingPage() const {
    Supplies* supplies = EnableLoadingPage ? Supplies::instance() : nullptr;
    // During a move the page is the screens': a game that is unloaded meanwhile mustn't uncover them.
    if (supplies && !Screens::Current().IsMovePending()) supplies->RemoveLoadingAnimation();
}

void AnimationInterface::ShowBanner() {
    // Done even where this game allows no banner, as one may still show from before.
    gameInfo_.HideAdBanner();
    if (isAdBannerAllowed()) gameInfo_.ShowAdBanner();
}

void AnimationInterface::LowerMusic() {
    // A negative volume means that none was set, and the music falls to its default share; 0
    // counts as a volume.
    if (newBackgroundVolume >= 0)
        gameInfo_.musicMngr().LowerTo(run_, newBackgroundVolume);
    else
        gameInfo_.musicMngr().Lower(run_, LOWERED_MUSIC);
}

const ContainerPtr& AnimationInterface::layerPtr() const {
    if (!layer_) throw Error(name_ + " has no layer: it is not running");
    return layer_;
}

void AnimationInterface::onAnimComplete() {
    // The first call in a run counts: when the back key and the game itself both end it, the host
    // hears of one end.
    if (!std::exchange(isAnimCompleteCalled_, true)) completed_.tell();
}

void AnimationInterface::Resume() { resumeJuggler(); }

// The back key

void AnimationInterface::HearKey(Key& key) {
    if (key.code != Key::back) return;
    // Consumed even when a dialog then blocks it, so the press isn't left for other listeners.
    key.consumed = true;
    if (!Screens::Current().HWClickEnabled) return;  // a dialog asks something
    if (!gameInfo_.backKey().Press()) HWBackHandler();
}

void AnimationInterface::HWBackHandler() {
    // With no host listening, nobody would answer a completion by stopping the game, so it stops
    // itself.
    if (!completed_.heard()) return StopAnimation();
    if (leaving_.busy()) return;
    mainJuggler_.call(leaving_, 1, [this] { onAnimComplete(); });
    // Who watches a film meanwhile stays: it may pay for another life.
    Loop::current().ads().shown.listen(leaving_, [this](AdNetwork::Kind kind) {
        if (kind == AdNetwork::Kind::rewardedVideo) leaving_.end();
    });
}

// Analytics

void AnimationInterface::Report(const char* event, Parameters params) const {
    params["id"] = name_;
    gameInfo_.ReportEventWithProperties(event, params);
}

void AnimationInterface::ReportStartEvent(Parameters params) const {
    Report("activity_start", std::move(params));
}

void AnimationInterface::ReportCompletionEvent(Parameters params) const {
    // The flag lasts until the next Begin, so it still holds after the game has stopped.
    if (hasFailed_) return;  // some games report it whenever they have stopped
    Report("activity_completion", std::move(params));
    RateWrapper::instance().ReportAchievement(2);
    if (ShownScene* scene = Screens::Current().CurrentScene()) scene->SetSceneCompletionStatus(true);
}

void AnimationInterface::ReportExitEvent(Parameters params) const {
    Report("activity_exit", std::move(params));
}

// A game named frog logs frog_success or frog_failure. Unlike ReportCompletionEvent, this can also
// mark the scene as not completed.
void AnimationInterface::ReportCompletionStatus(bool isSuccess) const {
    gameInfo_.flurry().LogEvent(name_ + (isSuccess ? "_success" : "_failure"));
    if (ShownScene* scene = Screens::Current().CurrentScene()) scene->SetSceneCompletionStatus(isSuccess);
}

}  // namespace game
