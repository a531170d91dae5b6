#include "framework/screens/standard/ActivityScene.h"

#include "framework/base/utils/Required.h"
#include "framework/features/guide/Character.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

ActivityScene::ActivityScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo,
                             std::shared_ptr<AnimationActivities> activities, unsigned attributes)
    : AdScene(id, xml, game, gameInfo, attributes), activities_(std::move(activities)) {
    if (gameInfo.adWrapper() && gameInfo.setting().isAdsEnabled()) {
        SetAttributes(ATTRIBUTE_INTERSITIAL_AD_ENABLE);
    }
}

void ActivityScene::Init() {
    AdScene::Init();
    if (activities_ && xml().child("animation_activities"))
        throw Error("Invalid configuration!!! " + name() + " was given its activities");
    if (!activities_)
        activities_ =
            std::make_shared<AnimationActivities>(Required(xml(), "animation_activities"), gameInfo());
}

Value ActivityScene::SelectedId() const {
    return gameInfo().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID];
}

void ActivityScene::LoadContent(std::function<void()> onLoadComplete) {
    AdScene::LoadContent([this, onLoadComplete] {
        ReleaseActivity();  // a game may lead straight to another one of this scene
        const Value id = SelectedId();
        activity_ = id.missing() ? activities_->SelectActivity() : activities_->Activity(id.toText());
        activity_ ? activity_->Load(loading(), onLoadComplete) : onLoadComplete();
    });
}

void ActivityScene::AddSceneObjects() {
    AdScene::AddSceneObjects();
    if (!activity_) {
        Loop::current().clock().call(visit(), 0, [this] { FeedbackIsDone(); });
        return FirebaseWrapper::LogError("ActivityScene",
                                         name() + " has no activity \"" + SelectedId().toText() + "\"");
    }
    StartActivity();
    AskForInterstitial();
}

void ActivityScene::AddLanguageSceneObjects() {
    AdScene::AddLanguageSceneObjects();
    activity_ ? StartActivity() : FeedbackIsDone();
}

void ActivityScene::StartActivity() {
    isAdBannerEnabled_ = activity_->isAdBannerAllowed();
    activity_->adbannerControlCallback = nullptr;
    if (isAdBannerEnabled_) {
        activity_->adbannerControlCallback = [this](bool show) { UpdateAdBannerStatus(show); };
    }
    activity_->layerAdded.listen(playing_.anew(), [this] { RaiseBackButton(); });
    activity_->StartAnimation(playing_, [this] { FeedbackIsDone(); });
    RemoveAdBanner();
    ShowAdBanner();
}

/// Above the layer, and below the dialogs that the game may open.
void ActivityScene::RaiseBackButton() {
    const IconBaseControl* back = GetControl("back_button");
    const DisplayPtr icon = back ? back->icon() : nullptr;
    if (!icon) return;
    if (activities_->Entry(*activity_).isTrue("own_back_button")) return icon->removeFromParent();
    gameInfo().gameStage().addChild(icon);
}

/// A block from before the visit, after a video for one, still holds for this request.
void ActivityScene::AskForInterstitial() {
    AdWrapperInterface* ads = gameInfo().adWrapper();
    if (!ads) return;
    if (IsAnyAttributeSet(ATTRIBUTE_INTERSITIAL_AD_ENABLE) && gameInfo().setting().isAdsEnabled()) {
        ads->ShowInterstitialAd();
    }
    ads->UnblockInterstitialAd();
}

std::string ActivityScene::CurrentSceneName() const {
    const Value id = SelectedId();
    const std::string screen = !id.missing() ? id.toText() : activity_ ? activity_->name() : "";
    if (screen.starts_with("room_")) return "rooms";
    if (screen.starts_with("cake_")) return "cakes";
    return screen.empty() ? "unnamed_activity" : screen;
}

void ActivityScene::ExitDialogShown() {
    Character::instance().Hush(true);
    if (activity_) activity_->pauseJuggler(AnimationInterface::Pause::exitDialog);
}

void ActivityScene::ExitDialogDismissed() {
    Character::instance().Hush(false);
    if (activity_) activity_->resumeJuggler(AnimationInterface::Pause::exitDialog);
}

void ActivityScene::OnMoreCoinsShowed() {
    Character::instance().Hush(true);
    if (activity_) activity_->pauseJuggler(AnimationInterface::Pause::coinOffer);
}

void ActivityScene::OnMoreCoinsClosed() {
    Character::instance().Hush(false);
    if (activity_) activity_->resumeJuggler(AnimationInterface::Pause::coinOffer);
}

void ActivityScene::MoveGivenUp() {
    AdScene::MoveGivenUp();
    ExitDialogDismissed();  // the child stays after all
}

void ActivityScene::Suspend() {
    AdScene::Suspend();
    if (playing_.busy()) activity_->Suspend();
}

void ActivityScene::Resume() {
    AdScene::Resume();
    if (playing_.busy()) activity_->Resume();
}

void ActivityScene::FeedbackIsDone() {
    if (!activity_ || activity_->HasFailed()) game().ReturnFare();
    // Until it is left: the cards may not load while memory is short, and the game has told its only end.
    Loop::current().time().call(visit(), 1, [this] { FeedbackIsDone(); });
    game().LoadPreviousScene();
}

void ActivityScene::RemoveSceneObjects() {
    AdScene::RemoveSceneObjects();
    if (playing_.busy()) ReleaseActivity();  // else it is the next one, loaded already
}

void ActivityScene::Unload(bool peformSafeUnloadOnly) {
    ReleaseActivity();
    AdScene::Unload(peformSafeUnloadOnly);
}

void ActivityScene::ReleaseActivity() {
    playing_.end();
    if (AnimationInterface* activity = std::exchange(activity_, nullptr)) activity->Unload();
}

}  // namespace game
