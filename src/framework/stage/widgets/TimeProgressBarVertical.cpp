#include "framework/stage/widgets/TimeProgressBarVertical.h"

#include "framework/base/sound/SoundMngr.h"

namespace game {

namespace {

constexpr double MAX_TIME_PERCENT = 0.9, MIN_TIME_PERCENT = 0.2;  // of the time left: the stars lie between

}  // namespace

TimeProgressBarVertical::TimeProgressBarVertical(const AtlasPtr& atlas, Clock& juggler, double duration,
                                                 double offsetY, unsigned maxStarsNumber,
                                                 SoundMngr* soundmngr, unsigned timeoutSound)
    : CountdownBar(atlas, juggler, duration),
      maxStarsNumber_(maxStarsNumber),
      soundmngr_(soundmngr),
      timeoutSound_(timeoutSound) {
    const Rect strip = progress_->bounds();
    clock_->setScale(2.0 / 3);
    clock_->setPlace(strip.centre().x, strip.bottom());
    quad_->setPlace(strip.x, strip.bottom() + MASK_OVERHANG);
    const double width = std::max(clock_->width(), bg_->width());
    setPlace(Loop::current().stage().stageWidth() - width, offsetY + clock_->height());
}

void TimeProgressBarVertical::Start(Container& sprite, std::function<void()> endCallback,
                                    std::function<void()> showingStarCallback) {
    showingStarCallback_ = std::move(showingStarCallback);
    StartIn(sprite, std::move(endCallback));
}

void TimeProgressBarVertical::StopTimeOutSound() {
    if (timeoutSoundChannel_) timeoutSoundChannel_->stop();
}

void TimeProgressBarVertical::ShowTimeLeft(double share) {
    quad_->setY(share * quad_->height());
    clock_->setY(quad_->y() - clock_->height() / 4);
}

void TimeProgressBarVertical::Counted() {
    while (IsStarDue()) {
        ++starsShown_;
        if (showingStarCallback_) showingStarCallback_();
    }
    if (TimeLeftShare() < CLOCK_ANIMATION_THRESHOLD && PulseClock() && soundmngr_ && timeoutSound_ != NONE) {
        timeoutSoundChannel_ = soundmngr_->PlaySound(timeoutSound_);
    }
}

bool TimeProgressBarVertical::IsStarDue() const {
    if (!starsEnable_ || starsShown_ == maxStarsNumber_) return false;
    const double timeDistant = (MAX_TIME_PERCENT - MIN_TIME_PERCENT) / maxStarsNumber_;
    return TimeLeftShare() < MAX_TIME_PERCENT - starsShown_ * timeDistant;
}

}  // namespace game
