#include "activities/fishing/TimeOutDialog.h"

#include "activities/common/Taps.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"

namespace game::fishing {

namespace {

constexpr int ALARM_CLOCK = 17;

}  // namespace

TimeOutDialog::TimeOutDialog(const Kit& kit, Handlers handlers)
    : kit_(kit),
      handlers_(std::move(handlers)),
      dialog_(Kit::OwnLayout(kit.tryAgain), {.bgQuadClosing = false}) {}

void TimeOutDialog::Show(int level) {
    alarm_ = kit_.MakeFigure(ALARM_CLOCK);
    dialog_.SetAtlas(kit_.sheet.atlas());
    dialog_.Init({{"tryAgain", [this] { ShowRewardedVideo(); }},
                  {"exit", [onExit = handlers_.onExit] { Click(), onExit(); }}},
                 {{"tryAgain", alarm_}});
    failSound_ = kit_.failSounds.PlayRandomSound();
    const auto ring = [this, level] {
        alarm_->PlayAnimation("animtion0");
        GameInfo::gloablGameInfo().ReportEventWithProperties("fisher_exit_level",
                                                             {{"id", std::to_string(level)}});
    };
    dialog_.ShowDialog(
        {.onLoadComplete = ring, .onFailure = handlers_.onExit, .exits = {"tryAgain", "exit"}});
}

void TimeOutDialog::ShowRewardedVideo() {
    Click();
    Close();
    EarnByVideo(video_, "fisher", handlers_.onMoreTime, nullptr, handlers_.onVideoUnpaid);
}

void TimeOutDialog::Close() {
    dialog_.CloseDialog();
    if (alarm_) std::exchange(alarm_, nullptr)->dispose();
    failSound_ = {};
}

}  // namespace game::fishing
