#pragma once

#include "framework/stage/widgets/CountdownBar.h"

namespace game {

class SoundMngr;

/// A countdown that stands at the stage's right edge. Its strip is the time left. On its way it tells
/// its "stars", evenly between nine and two tenths of the time, and sounds when time runs short.
class TimeProgressBarVertical : public CountdownBar {
public:
    static constexpr double CLOCK_ANIMATION_THRESHOLD = 0.3;  // of the time left

    TimeProgressBarVertical(const AtlasPtr& atlas, Clock& juggler, double duration, double offsetY,
                            unsigned maxStarsNumber = 3, SoundMngr* soundmngr = nullptr,
                            unsigned timeoutSound = NONE);

    void Start(Container& sprite, std::function<void()> endCallback = nullptr,
               std::function<void()> showingStarCallback = nullptr);

    double GetActualTime() const { return duration_ + addedTime_ - remainingTime_; }  // seconds used
    void StopTimeOutSound();
    void setStarDisable(bool starsEnable) { starsEnable_ = starsEnable; }  // false stops the stars

    std::string_view className() const override { return "TimeProgressBarVertical"; }

private:
    void ShowTimeLeft(double share) override;
    void Counted() override;
    bool IsStarDue() const;

    std::function<void()> showingStarCallback_;
    const unsigned maxStarsNumber_;
    unsigned starsShown_ = 0;
    bool starsEnable_ = true;
    SoundMngr* const soundmngr_;
    const unsigned timeoutSound_;
    ChannelPtr timeoutSoundChannel_;
};

}  // namespace game
