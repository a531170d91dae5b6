// A scene's coming and going: loading, showing, releasing.
#include "framework/base/utils/Random.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/features/promotion/StoreBadges.h"
#include "framework/screens/scenes/AtlasBackgroundImages.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/SceneLoadingPage.h"
#include "framework/screens/scenes/icons/IconsControls.h"
#include "framework/screens/scenes/icons/LanguageSelectionDialog.h"
#include "framework/screens/scenes/icons/SettingsDialog.h"
#include "framework/stage/pictures/AtlasInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

namespace {

/// The guide comes back a little later than a scene that began with an ad.
constexpr double GUIDE_DELAY = 0.5;

// What a scene uses of the promotion of our other apps, or none.
MoreAppsPopup* PopupOf(const Scene& scene) {
    const bool isRequired = scene.IsAnyAttributeSet(Scene::ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED);
    return isRequired ? scene.gameInfo().moreAppsPopup() : nullptr;
}

StoreBadges* BadgesOf(const Scene& scene) {
    const bool isRequired = scene.IsAnyAttributeSet(Scene::ATTRIBUTE_STORE_BADGES_REQUIRED);
    return isRequired ? scene.gameInfo().storeBadges() : nullptr;
}

// Loads the popup, then the badges, and then calls on. A part that the scene doesn't use is passed
// over, so the callback is still reached.
void LoadPromotion(const Scene& scene, Scope& scope, const std::function<void()>& onLoadComplete) {
    // The lambda may run after this function has returned, so it holds the scope by address.
    // LoadContent passes the scene's own `loading_`, which lasts as long as the scene.
    const auto loadBadges = [badges = BadgesOf(scene), loading = &scope, onLoadComplete] {
        badges ? badges->Load(*loading, onLoadComplete) : onLoadComplete();
    };
    MoreAppsPopup* popup = PopupOf(scene);
    if (!popup) return loadBadges();
    popup->LoadCriticalAssets(scope, loadBadges, scene.sceneId() == scene.game().startSceneId());
}

}  // namespace

void Scene::LoadStartupAssets(Scope& scope, std::function<void()> onLoadComplete) {
    std::vector<AssetLoadInfo> pictures;
    for (const auto& [id, sheet] : atlases_) {
        const AssetPtr picture = Asset(sheet->atlasSceneAssetId());
        // Only sheets whose picture is persistent are fetched ahead. Pictures that depend on the
        // language, or are on their way already, are left to others.
        if (!sheet->isPersistentBitmap() || picture->isLanguageSpecific() || picture->isLoadingInProgress()) {
            continue;
        }
        pictures.push_back({picture, gameInfo_.assets().globalAssetsPath()});
    }
    AssetsLoader(scope, pictures, std::move(onLoadComplete));
}

void Scene::Load(Scope& scope, std::function<void()> onLoadComplete) {
    if (!onLoadComplete) return Preload();
    loadingPage_->LoadBegins();
    loading_.end();
    // The callback is kept under the caller's scope, while the work runs under `loading_`, which
    // ended just above with whatever an earlier load had begun. It must be kept before LoadContent
    // starts, since that may finish before it returns.
    loaded_.Keep(scope, std::move(onLoadComplete));
    LoadContent([this] { loaded_.Tell(); });
}

// Fetches the files without telling anyone when they are there. Skeletons, sounds and promotion
// are left for a real load.
void Scene::Preload() {
    loadingPage_->LoadBegins();
    Character::instance().SetViewMode(false, false);
    assets_.Load(loading_.anew());
}

// A chain in which each step starts from the callback of the one before: files, skeletons if there
// are any, sounds, then promotion. A subclass's own loading comes after all of these.
void Scene::LoadContent(std::function<void()> onLoadComplete) {
    Character::instance().SetViewMode(false, false);
    const auto loadRest = [this, onLoadComplete] {
        gameInfo_.soundMngr().LoadSounds(loading_, virtualSceneId_, [this, onLoadComplete] {
            LoadPromotion(*this, loading_, onLoadComplete);
        });
    };
    assets_.Load(loading_,
                 [this, loadRest] { skeletons_ ? skeletons_->Load(loading_, loadRest) : loadRest(); });
}

void Scene::LoadAtlasesAsync(Scope& scope, std::function<void()> onLoadComplete) {
    // With no sheets no callback would ever count down, so the answer is given here.
    if (atlases_.empty()) return onLoadComplete();
    // Shared by all callbacks, and set to the full number before the first sheet starts, so that
    // one that is ready at once can't end the wait early. With three sheets it goes 2, 1, 0, and
    // only the last calls on.
    const auto left = std::make_shared<std::size_t>(atlases_.size());
    for (const auto& [id, sheet] : atlases_) {
        sheet->LoadAtlasAsync(scope, [left, onLoadComplete] {
            if (--*left == 0) onLoadComplete();
        });
    }
}

void Scene::IncrementLoadingProgress(unsigned value) { SceneLoadingPage::Advance(value); }

void Scene::CheckFiles() { assets_.CheckFiles(); }

// Starts a visit on files that are loaded already. The cover goes first, then the pictures are
// added and the icons after them, so that the icons lie on top. The first background sound comes
// after `minFreq` seconds, and later ones at random pauses.
void Scene::AddSceneObjects() {
    visit_.end();
    isActive_ = true;
    loadingPage_->LoadEnded();
    if (GameUtils* services = GameUtils::instance()) services->RemoveBitmapOverlay();
    // Badges are shared through the game info: a scene that doesn't use them releases what an
    // earlier one loaded.
    if (gameInfo_.storeBadges() && !BadgesOf(*this)) gameInfo_.storeBadges()->Unload();
    if (MoreAppsPopup* popup = PopupOf(*this)) popup->LoadRemainingAssets();
    AddSceneNonControlObjects();
    AddIconControls();
    if (!backgroundSound_.group.empty()) {
        Loop::current().clock().call(visit_, backgroundSound_.minFreq,
                                     [this] { PlayRandomBackgroundSound(); });
    }
    gameInfo_.analyticsWrapper().SetCurrentScreen(CurrentSceneName());
    iconsControls_->SceneShown();
    // Raised near the end, so that the steps above still see the number of earlier visits: 0
    // during the first.
    ++currentLoad_;
    // Drops a status left from the last visit, and also one set during the steps above.
    sceneCompletionStatus_ = false;
}

void Scene::AddSceneNonControlObjects() {
    if (!isLoaded()) throw Error("The scene assets should be first loaded!!");
    // The order of adding is the order of stacking. A sheet with a real background goes beneath
    // the scene's pictures, any other on top of them.
    const bool isAtlasBelow = backgroundAtlas_ && backgroundAtlas_->hasBackground();
    if (isAtlasBelow) backgroundAtlas_->AddSceneObjects();
    for (unsigned index : alwaysDisplayed_) {
        const AssetPtr asset = Asset(index);
        const ImagePtr image = asset->image();
        if (!image) continue;  // its file is missing or broken
        if (const auto& dim = AssetInfo(index).dimensions) asset->Dimensions(&*dim);
        gameInfo_.gameStage().addChild(image);
    }
    if (backgroundAtlas_ && !isAtlasBelow) backgroundAtlas_->AddSceneObjects();
    UpdateBackgroundVisibility();
}

void Scene::AddIconControls() {
    const auto showGuide = [this] {
        Character::instance().SetViewMode(characterFsmEnable_, characterFsmEnable_);
    };
    if (interstitialWasShown()) {
        // Bound to the visit, so that the guide doesn't reappear after the scene has gone.
        Loop::current().clock().call(visit_, GUIDE_DELAY, showGuide);
    } else {
        showGuide();
    }
    iconsControls_->AddSceneObjects();
    // Lets RemoveIconControls tell whether there is something to take down.
    iconsAdded_ = true;
}

void Scene::PlayRandomBackgroundSound() {
    // Nobody else may have loaded them. They stay: the next screen may play them, too.
    gameInfo_.soundMngr().LoadGlobalSoundsGroup(visit_, backgroundSound_.group, [this] {
        SoundsGroupInterface* sounds = gameInfo_.soundMngr().GlobalSoundsGroup(backgroundSound_.group);
        if (sounds) sounds->PlayRandomSound();
    });
    // With 10 and 25 seconds the pause is 10 plus 0 to 15. It runs from this call, not from the
    // end of the sound, and belongs to the visit, so the series stops when the scene leaves.
    const double pause =
        backgroundSound_.minFreq + Utils::RandomRange(0, backgroundSound_.maxFreq - backgroundSound_.minFreq);
    Loop::current().clock().call(visit_, pause, [this] { PlayRandomBackgroundSound(); });
}

void Scene::AddEventsListners() { iconsControls_->AddEventsListners(); }

void Scene::RemoveEventsListners() { iconsControls_->RemoveEventsListners(); }

void Scene::ListenUnlessLeaving() {
    // Both are needed: a scene off the stage must not react to touches, nor one that is about to
    // be replaced.
    if (isActive_ && !game_.IsMovePending()) AddEventsListners();
}

void Scene::Resume() { gameInfo_.analyticsWrapper().SetCurrentScreen(); }

// Asks the back icon first, then the ads, then the popup; the first that takes the key ends the
// search. Where there is an ad wrapper its answer is final, and the popup isn't asked.
bool Scene::BackButtonClicked() {
    if (IconBaseControl* back = GetControl("back_button")) {
        back->ButtonClicked();
        return false;
    }
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) return !ads->RemoveInterstitialAd();
    if (MoreAppsPopup* popup = gameInfo_.moreAppsPopup(); popup && popup->isAdActive()) {
        popup->RemoveAd();
        return false;
    }
    return true;
}

void Scene::UnloadUnneccessaryAssets() {
    if (MoreAppsPopup* popup = PopupOf(*this)) {
        popup->RemoveAd();
        popup->Unload();
    }
}

// Undoes what the start of a move did to this scene: takes the cover off and brings the guide
// back. The popup is loaded again, since UnloadUnneccessaryAssets may have released it, this time
// under `visit_`, as the visit goes on.
void Scene::MoveGivenUp() {
    SceneLoadingPage::Remove();
    if (GameUtils* services = GameUtils::instance()) services->RemoveBitmapOverlay();
    Character::instance().SetViewMode(characterFsmEnable_, characterFsmEnable_);
    if (MoreAppsPopup* popup = PopupOf(*this)) {
        popup->LoadCriticalAssets(
            visit_, [popup] { popup->LoadRemainingAssets(); }, sceneId_ == game_.startSceneId());
    }
}

void Scene::RemoveSceneObjects() {
    if (!isLoaded()) throw Error("The scene assets should be first loaded!!");
    // Ends the visit's timers and callbacks before the stage is cleared, so that none of them acts
    // on a scene that is half gone.
    visit_.end();
    if (languageSelectionDialog_) languageSelectionDialog_->CloseDialog();
    if (settingsDialog_) settingsDialog_->CloseDialog();
    SceneLoadingPage::Remove();
    gameInfo_.gameStage().removeChildren();
    Character::instance().Hush(false);  // who asked something is gone, too
    RemoveIconControls();
    StopBonus();
    ReportSceneCompletionStatus();
    // Last, so that the steps above still find the scene active.
    isActive_ = false;
}

void Scene::RemoveIconControls() {
    // The exchange makes a second call do nothing, so the icons may be removed before
    // RemoveSceneObjects does it.
    if (std::exchange(iconsAdded_, false)) iconsControls_->RemoveSceneObjects();
}

void Scene::ReportSceneCompletionStatus() {
    // AddSceneObjects clears the flag, so a task is reported only for the visit in which it was
    // done.
    if (sceneCompletionStatus_) Character::instance().TaskDone(name());
}

void Scene::Unload(bool peformSafeUnloadOnly) {
    SceneLoadingPage::Remove();  // of a load that is given up
    // Ended before anything is released, so that a load still under way doesn't carry on with
    // files that are going.
    loading_.end();
    gameInfo_.soundMngr().UnloadSounds(virtualSceneId_);
    assets_.Unload(peformSafeUnloadOnly);
    // The flag reaches only `assets_`; sheets, backgrounds and skeletons are released either way.
    for (const auto& [id, sheet] : atlases_) sheet->Dispose();
    if (backgroundAtlas_) backgroundAtlas_->Dispose();
    if (skeletons_) skeletons_->Unload();
}

// The first half of a change of language: the files count as not loaded, and the pictures that
// depend on the language leave the stage. AddLanguageSceneObjects is the second half, after the
// new load. The visit goes on meanwhile and isn't counted again.
void Scene::LanguageChanged() {
    assets_.ResetLoadingIndication();
    assets_.RemoveLanguageSceneObjects(gameInfo_.gameStage());
}

void Scene::AddLanguageSceneObjects() {
    loadingPage_->LoadEnded();
    assets_.AddLanguageSceneObjects(gameInfo_.gameStage());
    for (const auto& [id, sheet] : atlases_) sheet->ChangeLanguage(gameInfo_.gameStage());
}

void Scene::CheckAndPlayBonus(Scope& scope, std::function<void()> onComplete) {
    GameUtils* services = GameUtils::instance();
    if (services && !game_.isGiftExpected() && services->FeedbackAnimationActivities()) {
        services->CheckAndPlayBonus(scope, std::move(onComplete), std::to_string(sceneId_));
    } else {
        // No services, a gift that is due or no activities: the caller goes on at once.
        onComplete();
    }
}

void Scene::StopBonus() {
    if (GameUtils* services = GameUtils::instance()) services->StopActivity();
}

bool Scene::IsBonusExpected() const {
    const GameUtils* services = GameUtils::instance();
    // The scene's number as text is the key here, the same one that CheckAndPlayBonus passes.
    return services && services->CheckNeedForBonus(std::to_string(sceneId_));
}

}  // namespace game
