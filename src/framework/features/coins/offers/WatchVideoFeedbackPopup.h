#pragma once

#include <string>
#include <vector>

#include "framework/features/coins/offers/OfferPopup.h"

namespace game {

/// So many coins for a video: each showing draws an amount of `reward_info` and one of its backgrounds.
/// It never pays without a video.
class WatchVideoFeedbackPopup : public OfferPopup {
public:
    explicit WatchVideoFeedbackPopup(const Xml& xml);

    /// The callback comes when it closes, paid or not. While it is open, nothing happens.
    void Show(Scope& scope, const std::string& rewardedEventName, Done doneCallback,
              bool playFeedbackSoundOnOpen = true);

private:
    void Fill() override;
    void Shown() override;
    void Tapped(const std::string& name);
    void Reward();

    const std::string bgImagePrefix_, rewardImagePrefix_;
    const std::vector<std::string> rewardOptions_;

    struct Showing {
        std::string rewardedEventName = "";
        bool playsFeedbackSound = false;
        unsigned rewardAmount = 0;
        bool isPaid = false;
    };
    Showing now_;
    Scope flights_{nullptr};  // may outlast their showing
};

}  // namespace game
