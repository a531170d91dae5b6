#include "activities/common/endings/EndPopup.h"

#include "activities/common/endings/HubEndOffer.h"
#include "framework/features/info/GameInfo.h"

namespace game {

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
