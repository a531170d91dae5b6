#include "framework/features/coins/offers/WatchVideoFeedbackPopup.h"

#include "framework/base/utils/Random.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr unsigned MOST_FLYING_COINS = 20;
constexpr double FLIGHT_START = 0.7;  // of the stage's height

}  // namespace

WatchVideoFeedbackPopup::WatchVideoFeedbackPopup(const Xml& xml)
    : OfferPopup(xml, {.bgQuadClosing = false}),
      bgImagePrefix_(xml.attribute("bg_image_prefix")),
      rewardImagePrefix_(xml.child("reward_info").attribute("reward_image_prefix")),
      rewardOptions_(listFrom(xml.child("reward_info").attribute("reward_options"))) {}

void WatchVideoFeedbackPopup::Show(Scope& scope, const std::string& rewardedEventName, Done doneCallback,
                                   bool playFeedbackSoundOnOpen) {
    if (IsOpen()) return;
    now_ = {.rewardedEventName = rewardedEventName, .playsFeedbackSound = playFeedbackSoundOnOpen};
    Open(scope, std::move(doneCallback));
}

void WatchVideoFeedbackPopup::Fill() {
    DisplayObjects drawn;
    if (const auto grounds = Atlas()->textures(bgImagePrefix_); !grounds.empty())
        drawn["bg_image"] = std::make_shared<Image>(grounds[Utils::RandomIndex(grounds.size())]);

    const std::string option =
        rewardOptions_.empty() ? "" : rewardOptions_[Utils::RandomIndex(rewardOptions_.size())];
    if (numberFrom(option) < 1) throw Error("watch_video_feedback_popup needs a reward_info with amounts");
    now_.rewardAmount = unsignedFrom(option);
    drawn["reward_image"] = CreateImage(rewardImagePrefix_ + option);
    Init({}, std::move(drawn), {}, [this](const DisplayPtr& object) { Tapped(object->name); });
}

void WatchVideoFeedbackPopup::Shown() {
    if (now_.playsFeedbackSound) GameInfo::gloablGameInfo().soundMngr().PlayFeedbackSound();
    TurnForever("radiant_circle");
}

void WatchVideoFeedbackPopup::Tapped(const std::string& name) {
    GameInfo::gloablGameInfo().soundMngr().PlayClickSound();
    if (name == "exit") return Close();
    if (name == "watch_video_btn" && !now_.isPaid)
        PlayRewardedVideo(
            showing(), now_.rewardedEventName, [this] { Reward(); },
            [coins = now_.rewardAmount] { EarnCoins(coins); });
}

void WatchVideoFeedbackPopup::Reward() {
    now_.isPaid = true;
    const CoinsCounterPtr counter = CoinsCounter::OnStage();
    if (!counter) return PayCoins(nullptr, now_.rewardAmount, {}, [this] { Close(); });

    counter->Increase(now_.rewardAmount, false);
    const Stage& stage = Loop::current().stage();
    const auto landed = std::make_shared<Notice<>>();
    landed->listen(flights_, [shown = std::weak_ptr(counter)] {
        if (const CoinsCounterPtr still = shown.lock()) still->RefreshValue();
    });
    landed->listen(showing(), [this] { Close(); });
    counter->flyCoins(flights_, std::min(now_.rewardAmount, MOST_FLYING_COINS),
                      {stage.stageWidth() / 2, stage.stageHeight() * FLIGHT_START},
                      [landed] { landed->tell(); }, {.increaseCounter = false});
}

}  // namespace game
