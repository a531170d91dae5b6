#include "activities/common/EndPopup.h"

#include "framework/game/GameUtils.h"

namespace game {

bool HubHasEndOffer() {
    return GameInfo::gloablGameInfo().isVideosEnabled() &&
           GameUtils::instance()->HasWatchVideoFeedbackPopup();
}

void ShowHubEndOffer(Scope& scope, const std::string& game, unsigned coins, std::function<void()> done) {
    GameUtils& hub = *GameUtils::instance();
    if (hub.HasWatchVideoActivity()) {
        hub.ShowWatchVideoActivityPopup(scope, game + "_rewarded_activity", std::move(done),
                                        static_cast<int>(coins));
    } else {
        hub.ShowWatchVideoFeedbackPopup(scope, game + "_double_coins", std::move(done));
    }
}

void EndPopup::Show(Scope& scope, const Result& result, std::function<void()> done) {
    Close();
    if (HubHasEndOffer()) return ShowHubEndOffer(scope, result.game, result.coins, std::move(done));
    own_.emplace(result.layout, result.counter, std::move(done));
    own_->SetAtlas(result.sheet);
    own_->updateNumericField("points", result.coins);
    GameInfo::gloablGameInfo().soundMngr().PlayFeedbackSound();
    own_->ShowDialog();
}

void EndPopup::Close() {
    if (own_) own_->CloseDialog();
    own_.reset();
}

}  // namespace game
