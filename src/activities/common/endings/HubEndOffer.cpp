#include "activities/common/endings/HubEndOffer.h"

#include "framework/features/hub/GameUtils.h"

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

}  // namespace game
