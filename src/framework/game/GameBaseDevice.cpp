// The game object's other half: the back key, leaving and returning, gifts, changed settings.
#include "framework/game/Character.h"
#include "framework/game/GameBase.h"
#include "framework/game/ItemsShop.h"
#include "framework/scenes/SceneSequence.h"

namespace game {

namespace {

Value FlagText(bool flag) { return flag ? "true" : "false"; }

}  // namespace

bool GameBase::BackButtonHandler() {
    gameInfo_.ReportEventWithParam("button", "hw_back");
    Scene* scene = CurrentScene();
    if (!scene) return true;
    if (startupAssetsLeft_ != 0 || IsMovePending() || !HWClickEnabled) return false;
    if (!scene->BackButtonClicked()) return false;
    if (currentIndex_ == table_.start) return StartSceneKey();
    scene->RemoveEventsListners();
    if (dynamic_cast<SceneSequence*>(scene)) {
        // Its sub-scenes move by themselves; one that doesn't goes on listening.
        if (scene->BackButtonClicked()) ListenAgain();
        return false;
    }
    LoadPreviousScene(scene->HardwareBackButtonStepDistance());
    return false;
}

bool GameBase::StartSceneKey() {
    if (MoreAppsPopup* popup = gameInfo_.moreAppsPopup()) {
        if (popup->isAdActive()) {
            popup->RemoveAd();
            return false;
        }
        if (popup->ShowAd(true, true)) return false;
    }
    Silence();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->DestoryBannerAd();
    gameInfo_.analyticsWrapper().StopSession();
    return true;
}

void GameBase::Silence() {
    gameInfo_.musicMngr().Stop();
    Loop::current().sounds().cutAll();
}

void GameBase::AppDeactiveHandler() {
    gameInfo_.analyticsWrapper().StopSession();
    Silence();
    if (Scene* scene = CurrentScene()) scene->Suspend();
    if (IFeedbackPopup* popup = gameInfo_.feedbackPopup()) popup->Suspend();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->Suspend();
    Character::instance().Suspend();
}

void GameBase::AppActiveHandler() {
    if (Scene* scene = CurrentScene()) {
        if (gameInfo_.setting().isMusicOn()) gameInfo_.musicMngr().Play();
        scene->Resume();
    }
    if (IFeedbackPopup* popup = gameInfo_.feedbackPopup()) popup->Resume();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->Resume();
    Character::instance().Resume();
}

bool GameBase::isGiftExpected() const { return IsSceneAvailable(table_.gifts) && giftCounter_ == 0; }

bool GameBase::GiveGift(bool backToCurrentScene, bool isClick, bool stickersOnly) {
    if (!IsSceneAvailable(table_.gifts)) return false;
    const bool isDue = giftCounter_ == 0;
    if (isDue && IsMovePending()) return true;  // nothing can open now: the next request is due again
    giftCounter_ = giftCounter_ < giftsThreshold_ ? giftCounter_ + 1 : 0;
    if (!isDue) return false;

    Dictionary& globals = gameInfo_.Globals();
    Value& wasGranted = globals[GlobalVariables::ROOMS_GIFT_GRANTED];
    const auto found = globals.find("AdditionalGiftHandler");
    const auto taker = found == globals.end() ? nullptr : found->second.as<AdditionalGiftHandler>();
    if (taker && taker->ready() && !wasGranted.toBool()) {
        wasGranted = true;
        taker->handler();
    } else {
        wasGranted = false;
        OpenGiftsScene(backToCurrentScene, isClick, stickersOnly);
    }
    return true;
}

void GameBase::OpenGiftsScene(bool backToCurrentScene, bool isClick, bool stickersOnly) {
    using namespace GlobalVariables;
    Dictionary& globals = gameInfo_.Globals();
    globals[IS_ADS_DISABLED_IN_GIFT_SCENE] = FlagText(!isClick);
    globals[GIFT_GALLERY_MODE_ENABLED] = FlagText(false);
    globals[STICKERS_GIFT_MODE_ENABLED] = FlagText(stickersOnly || Loop::current().random() < 0.5);
    globals[GIFT_SCENE_POP_2_SCENES_ON_BACK] = FlagText(!backToCurrentScene);
    LoadScene(table_.gifts, true);
}

void GameBase::OnShopPurchaseSuccess(ItemsShop& shopPopup, DisplayObject& /*clickedButton*/,
                                     const std::string& itemType, const std::string& /*itemValue*/) {
    if (itemType == "coins") shopPopup.OnCoinsPurchase();
    if (itemType == "spins") shopPopup.OnSpinsPurchase();
}

void GameBase::LanguageChanged() {
    gameInfo_.assets().LanguageChanged();
    for (const auto& scene : scenes_) {
        if (scene) scene->LanguageChanged();
    }
}

void GameBase::ReloadScene(Scene& scene, Scope& scope, std::function<void()> onLoadComplete) {
    reloaded_.Keep(scope, std::move(onLoadComplete));
    pendingIndex_ = currentIndex_;
    scene.Load(move_.anew(), [this] {
        pendingIndex_ = NONE;
        reloaded_.Tell();
    });
}

void GameBase::SoundStateChanged() {
    gameInfo_.setting().SwitchSoundState();
    if (Scene* scene = CurrentScene()) scene->SoundStateChanged();
}

}  // namespace game
