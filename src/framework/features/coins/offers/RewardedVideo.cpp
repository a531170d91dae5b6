#include "framework/features/coins/offers/RewardedVideo.h"

#include "framework/features/info/GameInfo.h"

namespace game {

bool PlayRewardedVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                       std::function<void()> onClosedUnpaid) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    AdWrapperInterface* ads = info.adWrapper();
    if (!ads || !ads->HasRewardedVideo(true)) return false;

    const auto hasPaid = std::make_shared<bool>(false);
    const auto rewarded = [hasPaid, placement, onReward] {
        *hasPaid = true;
        GameInfo::gloablGameInfo().ReportRewardedVideoCompletion(placement);
        onReward();
    };
    const auto closed = [hasPaid, onClosedUnpaid] {
        if (!*hasPaid && onClosedUnpaid) onClosedUnpaid();
    };
    info.ReportRewardedVideoStart(placement);
    return ads->ShowRewardedVideo(scope, rewarded, nullptr, closed);
}

}  // namespace game
