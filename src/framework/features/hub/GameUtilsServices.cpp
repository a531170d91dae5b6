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

namespace game {

namespace {

// An empty std::function throws when it is called, so callers may pass none and this skips it.
void CallBack(const GameUtils::Done& callback) {
    if (callback) callback();
}

}  // namespace

// Coins

void GameUtils::PlayActivity(Scope& scope, Callback<bool> onComplete,
                             const std::shared_ptr<CoinsCounter>& coinsCounter) {
    // Nothing is decided here: the answer comes from entryFee_ through onComplete, which is moved
    // on and must not be used after this line.
    entryFee_->Ask(scope, std::move(onComplete), coinsCounter);
}

// Offers

bool GameUtils::HasWatchVideoFeedbackPopup() const { return videoOffer_ != nullptr; }
// This and the check above look at the same pointers as the Show methods below, so true here means
// that the matching Show will hand the request on.
bool GameUtils::HasWatchVideoActivity() const { return multiplier_ != nullptr; }

// Without the offer, doneCallback runs before this returns false. A caller that continues its flow
// in the callback must therefore not continue it again on false.
bool GameUtils::ShowWatchVideoFeedbackPopup(Scope& scope, const std::string& rewardedEventName,
                                            Done doneCallback, bool playFeedbackSoundOnOpen) {
    // The comma runs the callback first and then gives false as the result.
    if (!videoOffer_) return CallBack(doneCallback), false;
    videoOffer_->Show(scope, rewardedEventName, std::move(doneCallback), playFeedbackSoundOnOpen);
    return true;
}

// Keeps the same contract as the feedback popup: with no multiplier_, doneCallback has already run
// by the time false comes back.
bool GameUtils::ShowWatchVideoActivityPopup(Scope& scope, const std::string& rewardedEventName,
                                            Done doneCallback, int baseCoins) {
    if (!multiplier_) return CallBack(doneCallback), false;
    multiplier_->Show(scope, rewardedEventName, std::move(doneCallback), baseCoins);
    return true;
}

// Differs from the two offers above: when there is no shop, onClose is not called, so the caller
// has to act on the false result itself.
bool GameUtils::ShowSpinsAndCoinsShop(Scope& scope, const std::string& view, Done onClose,
                                      const std::string& focusItem) {
    ItemsShop* shop = GetItemsShop();
    if (shop) shop->Show(scope, view, std::move(onClose), focusItem);
    return shop != nullptr;
}

// Null if the collection was set up without a shop of that name. The collection owns the shop, so
// the pointer lasts only until its next Init.
ItemsShop* GameUtils::GetItemsShop() const { return popups_->Popup(PopupsCollection::SPINS_AND_COINS_SHOP); }

// Dialogs

bool GameUtils::ShowRateUsDialog() {
    // rateUs_ is optional. True says that the dialog exists, not that a new one opened, since Show
    // does nothing while it is already up.
    if (rateUs_) rateUs_->Show();
    return rateUs_ != nullptr;
}

// Bonus games

AnimationActivities* GameUtils::FeedbackAnimationActivities() const { return bonus_->activities(); }

// The scene's id comes last here but first in Arm; the two counts keep their order, minimum before
// maximum.
void GameUtils::ResetBonusParams(int bonusFreqMinLevelCount, int bonusFreqMaxLevelCount,
                                 const std::string& sceneId) {
    bonus_->Arm(sceneId, bonusFreqMinLevelCount, bonusFreqMaxLevelCount);
}

// This one is const and only asks. The next one may change the state in bonus_, so the two can't
// be swapped for each other.
bool GameUtils::CheckNeedForBonus(const std::string& sceneId) const { return bonus_->IsDueNext(sceneId); }
bool GameUtils::CheckAndUpdateNeedForBonus(const std::string& sceneId) { return bonus_->CountDown(sceneId); }

// Makes the check that counts, so call it once for each occasion that should count. If no bonus is
// due, onComplete runs at once and the result is false; otherwise onComplete goes along with the
// bonus.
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
    // With no fireworks the callback runs at once, whatever the time asked for, so a scene that
    // waits for it still moves on.
    if (!fireworks_) return CallBack(onComplete);
    fireworks_->Play(scope, time, std::move(onComplete));
}

void GameUtils::StopFireworks() {
    if (fireworks_) fireworks_->Stop();
}

// stars_ and overlay_ are used without a check, so both must be set before these calls, unlike the
// optional fireworks_.
void GameUtils::AnimateStars(const DisplayObject& obj) { stars_->PlayAt(obj); }
void GameUtils::AddBitmapOverlay() { overlay_->Add(); }
void GameUtils::RemoveBitmapOverlay() { overlay_->Remove(); }

}  // namespace game
