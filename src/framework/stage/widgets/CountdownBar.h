#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// What the lying and the upright countdown share: a strip in a frame, which a moving mask covers, and a
/// clock that rides on the strip's edge and pulses when time runs short. It counts by the clock that it is
/// given, while it is on the stage.
class CountdownBar : public Container {
public:
    static constexpr const char* BG_IMAGE_NAME = "progress_bar_bg";
    static constexpr const char* PROGRESS_IMAGE_NAME = "progress_bar";
    static constexpr const char* CLOCK_IMAGE_NAME = "clock";

    void Pause();
    void Resume();
    /// A whole second a round. Then the countdown goes on, also one that was paused or over.
    void AddTime(double time);

    bool HasStarted() const { return counting_ || adding_.busy(); }
    double GetRemainingTime() const { return remainingTime_; }

protected:
    static constexpr double MASK_OVERHANG = 5;  // above and below the strip

    CountdownBar(const AtlasPtr& atlas, Clock& juggler, double duration);

    void StartIn(Container& sprite, std::function<void()> onTimeUp);
    double TimeLeftShare() const { return remainingTime_ / duration_; }
    bool PulseClock();  // false: it has pulsed before

    virtual void ShowTimeLeft(double share) = 0;  // 0 to 1
    virtual void Counted() = 0;                   // in each round that leaves some time

    double duration_, remainingTime_, addedTime_ = 0;
    const ImagePtr bg_, progress_, clock_;
    std::shared_ptr<Quad> quad_;  // the strip shows where this is not

private:
    void Count();
    void CountDown(double timeLeft);
    void AddSecond();

    Clock& juggler_;
    std::function<void()> onTimeUp_;
    double remainingTimeToAdd_ = 0;  // below 0: what was rounded up the last time
    bool paused_ = false, clockAnimationDone_ = false;
    Tween counting_;
    Scope adding_{&life()};
};

}  // namespace game
