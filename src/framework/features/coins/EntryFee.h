#pragma once

#include <memory>

#include "framework/stage/pictures/AtlasLoader.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

class CoinsCounter;

/// What starting an activity costs when the last paid start is long ago: a popup asks for coins, or every
/// other time for a video. This app has no `activity_popup`.
class EntryFee {
public:
    static constexpr unsigned ACTIVITY_PLAY_COST_IN_COINS = 40;
    static constexpr double FREE_ACTIVITY_USAGE_INTERVAL_SECS = 180;
    static constexpr double REWARDED_VIDEO_PLAY_INTERVAL_SECS = 240;

    explicit EntryFee(const Xml& activityPopup) : sheet(AtlasLoader::IfGiven(activityPopup)) {}

    std::unique_ptr<AtlasLoader> sheet;  // without it every start is free

    /// The callback hears whether a video has paid. It doesn't come when the popup is closed.
    /// Without a counter the coins come straight from the shared balance.
    void Ask(Scope& scope, Callback<bool> onComplete, const std::shared_ptr<CoinsCounter>& counter);
    void Close();

private:
    void Show(const Atlas& atlas, bool offersVideo);
    void Decline();
    void WatchVideo();
    void PayCoins();
    void OfferMoreCoins();

    std::shared_ptr<CoinsCounter> counter_;
    Completion<bool> paid_;
    DisplayPtr veil_, popup_;
    ButtonClickTracker close_{[this] { Decline(); }};
    ButtonClickTracker video_{[this] { WatchVideo(); }};
    ButtonClickTracker coins_{[this] { PayCoins(); }};
    Scope showing_{nullptr};
};

}  // namespace game
