#include "framework/features/coins/offers/RewardedVideo.h"

#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

/// One that was asked for. The ad service holds it until it has told all, or shows the next.
struct Film {
    Notice<> rewarded, closed;  // heard as long as the scope of whoever asked lasts
    bool hasPaid = false;
    Scope life{nullptr};
};

}  // namespace

bool PlayRewardedVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                       std::function<void()> payLate, std::function<void()> onClosedUnpaid) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    AdWrapperInterface* ads = info.adWrapper();
    if (!ads || !ads->HasRewardedVideo(true)) return false;

    const auto film = std::make_shared<Film>();
    film->rewarded.listen(scope, std::move(onReward));
    if (onClosedUnpaid) film->closed.listen(scope, std::move(onClosedUnpaid));
    const auto rewarded = [film, placement, payLate = std::move(payLate)] {
        film->hasPaid = true;
        GameInfo::gloablGameInfo().ReportRewardedVideoCompletion(placement);
        if (film->rewarded.heard())
            film->rewarded.tell();
        else if (payLate)
            payLate();
    };
    const auto closed = [film] {
        if (!film->hasPaid) film->closed.tell();
    };
    info.ReportRewardedVideoStart(placement);
    return ads->ShowRewardedVideo(film->life, rewarded, nullptr, closed);
}

bool EarnByVideo(Scope& scope, const std::string& placement, std::function<void()> onReward,
                 std::function<void()> payLate, std::function<void()> onClosedUnpaid) {
    if (!GameInfo::gloablGameInfo().isMobileDevice()) return onReward(), true;
    return PlayRewardedVideo(scope, placement, std::move(onReward), std::move(payLate),
                             std::move(onClosedUnpaid));
}

}  // namespace game
