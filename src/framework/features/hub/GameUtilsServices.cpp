// What the hub does for others: it hands each request to the piece that it is for.
#include "framework/features/coins/EntryFee.h"
#include "framework/features/coins/offers/ItemsShop.h"
#include "framework/features/coins/offers/WatchVideoActivity.h"
#include "framework/features/coins/offers/WatchVideoFeedbackPopup.h"
#include "framework/features/hub/BitmapOverlay.h"
#include "framework/features/hub/BonusPlayer.h"
#include "framework/features/hub/FireworkShow.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/features/hub/PopupsCollection.h"
#include "framework/features/hub/RateUsDialog.h"
#include "framework/features/hub/StarBursts.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/LoadingPage.h"
#include "framework/features/supplies/SharedSounds.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

namespace {

constexpr unsigned FIGURES_AT_ONCE = 2;

void CallBack(const GameUtils::Done& callback) {
    if (callback) callback();
}

}  // namespace

// The loading page

void GameUtils::AddLoadingAnimation() { loadingPage_->Show(); }
void GameUtils::RemoveLoadingAnimation() { loadingPage_->Remove(); }
AtlasLoader* GameUtils::LoadingAtlas() const { return loadingPage_->sheet.loader(); }

std::string GameUtils::loadingFunction() const {
    return xml_.child("loading_animation").attribute("loading_function");
}

// Sounds

void GameUtils::LoadGlobalSounds(Scope& scope, Done onComplete) {
    sounds_->Load(scope, std::move(onComplete));
}

unsigned GameUtils::globalSounds(const std::string& name) const { return sounds_->Named(name); }

std::vector<unsigned> GameUtils::SoundAssetIds(const std::vector<std::string>& names) const {
    return sounds_->Known(names);
}

void GameUtils::PlaySounds(Scope& scope, const std::vector<std::string>& names, std::vector<double> delays,
                           Done onComplete, const std::string& soundsId) {
    gameInfo_.soundMngr().PlaySounds(scope, SoundAssetIds(names), std::move(onComplete), std::move(delays),
                                     soundsId);
}

ChannelPtr GameUtils::PlayRandomSound(Scope& scope, const std::vector<std::string>& names, Done onComplete) {
    return sounds_->PlayOneOf(scope, names, std::move(onComplete));
}

void GameUtils::PlayBubbleSound() { gameInfo_.soundMngr().PlaySound(sounds_->bubble); }

void GameUtils::PlayCorrectDropSound() {
    if (sounds_->correctDrop) sounds_->correctDrop->PlayRandomSound();
}

void GameUtils::PlayInorrectDropSound() {
    if (sounds_->incorrectDrop) sounds_->incorrectDrop->PlayRandomSound();
}

// Sheets, particles and figures

AtlasLoader* GameUtils::globalSpritesheets(const std::string& id) const {
    const auto found = sheets_.find(id);
    return found == sheets_.end() ? nullptr : found->second->loader();
}

ParticleAnimator* GameUtils::globalParticles(const std::string& id) const {
    const auto found = particles_.find(id);
    return found == particles_.end() ? nullptr : found->second.get();
}

void GameUtils::LoadAnimations(Scope& scope, Done onLoadComplete) {
    if (!figures_ || std::exchange(areFiguresLoaded_, true)) return CallBack(onLoadComplete);
    AddLoadingAnimation();
    figures_->IterativeLoad(scope, FIGURES_AT_ONCE, std::move(onLoadComplete));
}

// Coins

AtlasPtr GameUtils::CoinsAtlas() const { return coinsSheet_->Atlas(); }
void GameUtils::PlayCoinsSound() { gameInfo_.soundMngr().PlaySound(sounds_->coins); }
void GameUtils::PlayCoinsDecreaseSound() { gameInfo_.soundMngr().PlaySound(sounds_->coinsDecrease); }

void GameUtils::PlayActivity(Scope& scope, Callback<bool> onComplete,
                             const std::shared_ptr<CoinsCounter>& coinsCounter) {
    entryFee_->Ask(scope, std::move(onComplete), coinsCounter);
}

// Offers

bool GameUtils::HasWatchVideoFeedbackPopup() const { return videoOffer_ != nullptr; }
bool GameUtils::HasWatchVideoActivity() const { return multiplier_ != nullptr; }

bool GameUtils::ShowWatchVideoFeedbackPopup(Scope& scope, const std::string& rewardedEventName,
                                            Done doneCallback, bool playFeedbackSoundOnOpen) {
    if (!videoOffer_) return CallBack(doneCallback), false;
    videoOffer_->Show(scope, rewardedEventName, std::move(doneCallback), playFeedbackSoundOnOpen);
    return true;
}

bool GameUtils::ShowWatchVideoActivityPopup(Scope& scope, const std::string& rewardedEventName,
                                            Done doneCallback, int baseCoins) {
    if (!multiplier_) return CallBack(doneCallback), false;
    multiplier_->Show(scope, rewardedEventName, std::move(doneCallback), baseCoins);
    return true;
}

bool GameUtils::ShowSpinsAndCoinsShop(Scope& scope, const std::string& view, Done onClose,
                                      const std::string& focusItem) {
    ItemsShop* shop = GetItemsShop();
    if (shop) shop->Show(scope, view, std::move(onClose), focusItem);
    return shop != nullptr;
}

ItemsShop* GameUtils::GetItemsShop() const { return popups_->Popup(PopupsCollection::SPINS_AND_COINS_SHOP); }

// Dialogs

bool GameUtils::ShowRateUsDialog() {
    if (rateUs_) rateUs_->Show();
    return rateUs_ != nullptr;
}

// Bonus games

AnimationActivities* GameUtils::FeedbackAnimationActivities() const { return bonus_->activities(); }

void GameUtils::ResetBonusParams(int bonusFreqMinLevelCount, int bonusFreqMaxLevelCount,
                                 const std::string& sceneId) {
    bonus_->Arm(sceneId, bonusFreqMinLevelCount, bonusFreqMaxLevelCount);
}

bool GameUtils::CheckNeedForBonus(const std::string& sceneId) const { return bonus_->IsDueNext(sceneId); }
bool GameUtils::CheckAndUpdateNeedForBonus(const std::string& sceneId) { return bonus_->CountDown(sceneId); }

bool GameUtils::CheckAndPlayBonus(Scope& scope, Done onComplete, const std::string& sceneId) {
    if (!CheckAndUpdateNeedForBonus(sceneId)) {
        CallBack(onComplete);
        return false;
    }
    PlayBonus(scope, std::move(onComplete));
    return true;
}

void GameUtils::StartActivity(Scope& scope, Done onComplete, const std::string& id) {
    bonus_->Start(scope, id, std::move(onComplete));
}

void GameUtils::StopActivity() { bonus_->Stop(); }

// Effects

void GameUtils::PlayFireworks(Scope& scope, Done onComplete, double time) {
    if (!fireworks_) return CallBack(onComplete);
    fireworks_->Play(scope, time, std::move(onComplete));
}

void GameUtils::StopFireworks() {
    if (fireworks_) fireworks_->Stop();
}

void GameUtils::AnimateStars(const DisplayObject& obj) { stars_->PlayAt(obj); }
void GameUtils::AddBitmapOverlay() { overlay_->Add(); }
void GameUtils::RemoveBitmapOverlay() { overlay_->Remove(); }

DisplayPtr GameUtils::FindObjectOfType(std::string_view type, const Container* root) {
    if (!root) root = &Loop::current().stage();
    for (const DisplayPtr& child : root->children()) {
        if (child->className().find(type) != std::string_view::npos) return child;
        const auto* container = dynamic_cast<const Container*>(child.get());
        if (const DisplayPtr found = container ? FindObjectOfType(type, container) : nullptr) return found;
    }
    return nullptr;
}

}  // namespace game
