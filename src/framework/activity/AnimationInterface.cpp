#include "framework/activity/AnimationInterface.h"

#include "framework/game/GameBase.h"
#include "framework/game/GameUtils.h"
#include "framework/services/RateWrapper.h"

namespace game {

AnimationInterface::AnimationInterface(std::string name, unsigned attributes)
    : name_(std::move(name)), attributes_(attributes), gameInfo_(GameInfo::gloablGameInfo()) {}

AnimationInterface::~AnimationInterface() = default;

unsigned AnimationInterface::bannerHeight() const {
    return isAdBannerAllowed() ? gameInfo_.bannerHeight() : 0;
}

// The visit

void AnimationInterface::Load(Scope& scope, std::function<void()> onLoadComplete) {
    visit_.end();
    loaded_.Keep(scope, std::move(onLoadComplete));
    if (EnableLoadingPage) GameUtils::instance()->AddLoadingAnimation();
    LoadContent([this] { loaded_.Tell(); });
}

void AnimationInterface::StartAnimation(Scope& scope, std::function<void()> onAnimationComplete) {
    StopAnimation();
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
    isAnimCompleteCalled_ = false;
    isAnimationActive_ = true;
    if (attributes_ & ANIMATION_PLAY_FEEDBACK_ON_START) gameInfo_.soundMngr().PlayFeedbackSound();
    ShowBanner();
    if (attributes_ & ANIMATION_LOWER_BACKGROUND_MUSIC)
        backgroundSoundVolume_ = gameInfo_.musicMngr().CurrentVolume();
    LowerMusic();
    loop.listenToKeys(run_, 1, [this](Key& key) { HearKey(key); });
    loop.clock().add(run_, mainJuggler_);
    pauses_.clear();
    resumeJuggler();
    layer_ = std::make_shared<Container>();
    layer_->name = name_;
    gameInfo_.stage().addChild(layer_);
    if (EnableLoadingPage)
        loop.clock().call(run_, 0, [] { GameUtils::instance()->RemoveLoadingAnimation(); });
    gameInfo_.ShowInterstitialAd();
    Run();
}

void AnimationInterface::StopAnimation() {
    run_.end();
    juggler_.purge();
    mainJuggler_.purge();
    if (!std::exchange(isAnimationActive_, false)) return;
    if (backgroundSoundVolume_ != 0)
        gameInfo_.musicMngr().ChangeVolume(std::exchange(backgroundSoundVolume_, 0));
    if (isAdBannerAllowed()) gameInfo_.HideAdBanner();
    layer_->dispose();
    layer_ = nullptr;
    Stopped();
}

void AnimationInterface::Unload() {
    StopAnimation();
    visit_.end();
    // It is still there when the run ended within its first frame, or never began.
    if (GameUtils* services = EnableLoadingPage ? GameUtils::instance() : nullptr)
        services->RemoveLoadingAnimation();
    UnloadContent();
}

void AnimationInterface::ShowBanner() {
    gameInfo_.HideAdBanner();
    if (isAdBannerAllowed()) gameInfo_.ShowAdBanner();
}

void AnimationInterface::LowerMusic() {
    if (backgroundSoundVolume_ == 0) return;
    gameInfo_.musicMngr().ChangeVolume(newBackgroundVolume >= 0 ? newBackgroundVolume
                                                                : 0.3 * backgroundSoundVolume_);
}

void AnimationInterface::onAnimComplete() {
    if (!std::exchange(isAnimCompleteCalled_, true)) completed_.tell();
}

// Pauses

void AnimationInterface::Resume() {
    LowerMusic();
    resumeJuggler(Pause::away);
    resumeJuggler();
}

void AnimationInterface::pauseJuggler(Pause reason) {
    pauses_.insert(reason);
    moving_.end();
}

void AnimationInterface::resumeJuggler(Pause reason) {
    pauses_.erase(reason);
    if (!pauses_.empty() || !isAnimationActive_) return;
    gameInfo_.stage().frame.listen(moving_.anew(), [this](double seconds) { juggler_.advance(seconds); });
}

// The back key

void AnimationInterface::HearKey(Key& key) {
    if (key.code != Key::back) return;
    key.consumed = true;
    if (GameBase::CurrentGame().HWClickEnabled) HWBackHandler();  // else a dialog asks something
}

void AnimationInterface::HWBackHandler() {
    if (!completed_.heard()) return StopAnimation();
    if (!leaving_.busy()) mainJuggler_.call(leaving_, 1, [this] { onAnimComplete(); });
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
    Report("activity_completion", std::move(params));
    RateWrapper::instance().ReportAchievement(2);
    if (Scene* scene = GameBase::CurrentGame().CurrentScene()) scene->SetSceneCompletionStatus(true);
}

void AnimationInterface::ReportExitEvent(Parameters params) const {
    Report("activity_exit", std::move(params));
}

void AnimationInterface::ReportCompletionStatus(bool isSuccess) const {
    gameInfo_.flurry().LogEvent(name_ + (isSuccess ? "_success" : "_failure"));
    if (Scene* scene = GameBase::CurrentGame().CurrentScene()) scene->SetSceneCompletionStatus(isSuccess);
}

}  // namespace game
