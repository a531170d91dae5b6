#pragma once

#include <string>
#include <vector>

#include "engine/host/Timer.h"
#include "framework/features/coins/offers/OfferPopup.h"

namespace game {

/// Multiplies a level's coins: a pointer steps to and fro over five factors, and a video pays the one at
/// which the child stops it. However else it ends, the base is paid. Its element needs an `entrance_effect`.
class WatchVideoActivity : public OfferPopup {
public:
    explicit WatchVideoActivity(const Xml& xml);

    /// The callback comes half a second after the coins have landed; with a base below 1 nothing is shown,
    /// and it comes in the next round. While the offer is open, nothing happens.
    void Show(Scope& scope, const std::string& rewardedEventName, Done doneCallback, int baseScore);

private:
    void Fill() override;
    void Shown() override;
    void Ended() override;
    void PlayTune();
    void BringMusicBack();

    void Tick();
    void PointAt(std::size_t place);
    DisplayPtr AmountLabel(unsigned amount, unsigned color);

    void Choose();
    void Watch();
    void Decline();
    void Pay(unsigned amount, const std::string& from);

    struct Showing {
        std::string rewardedEventName = "";
        unsigned baseScore = 0, selectedCoins = 0;
        std::vector<unsigned> factors = {};  // by their places
        std::size_t ticks = 0;
        DisplayPtr pointer = nullptr, label = nullptr;
        bool hasStoppedMusic = false, isPaid = false;
    };
    Showing now_;
    Timer intervalHandelr_;
    Scope choosing_{&showing()};  // the pointer and the tune, or the pulse of the chosen amount
};

}  // namespace game
