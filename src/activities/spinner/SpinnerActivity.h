#pragma once

#include <optional>

#include "activities/common/Scenery.h"
#include "activities/spinner/Countdown.h"
#include "activities/spinner/PlayButton.h"
#include "activities/spinner/Wheel.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/Spins.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game::spinner {

/// The prize wheel: a turn costs a spin and wins coins or more spins. The prize is drawn first, and the
/// wheel is turned to it. Who has no spin left waits for the free one, sees a video, or goes to the shop.
/// Nothing is paid or taken before the wheel stands, so a turn that is cut short has never been.
class SpinnerActivity : public AnimationInterface {
public:
    explicit SpinnerActivity(const Xml& xml);

    void RefreshCounter();  // spins have come from elsewhere
    void StopTrackers();
    void StartTrackers();

    const Wheel& wheel() const { return *wheel_; }

protected:
    void Run() override;
    void Stopped() override;

private:
    void AddControls();

    void PlayClicked();
    void VideoWatched();
    void BackClicked();

    void PlaySpinner();
    void OnSpinComplete();
    void WinCoins(unsigned coins);
    void WinSpins(unsigned spins);

    void AddVideoIcon();  // or the count, when there are spins
    void updateCounterImage();
    void StartCountdown();
    void CountDown();
    void EndWaiting();

    const Wheel::Files files_;
    const NeededSound chime_;
    const Scenery scenery_;
    ButtonClickTracker playTap_{[this] { PlayClicked(); }};
    ButtonClickTracker backTap_{[this] { BackClicked(); }};

    struct Now {
        std::shared_ptr<PlayButton> play;
        std::shared_ptr<Countdown> countdown;
        CoinsCounterPtr counter;
    };
    Now now_;
    std::optional<Wheel> wheel_;
    Scope counting_{&run()};
};

}  // namespace game::spinner
