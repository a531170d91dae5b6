#include "framework/stage/widgets/TimeProgressBar.h"

namespace game {

TimeProgressBar::TimeProgressBar(const AtlasPtr& atlas, Clock& juggler, double duration, double offsetY)
    : CountdownBar(atlas, juggler, duration) {
    clock_->setHeight(4 * bg_->height());
    clock_->setScaleX(clock_->scaleY());
    clock_->setPlace(0, progress_->bounds().centre().y);
    quad_->setPlace(progress_->x(), progress_->y() - MASK_OVERHANG);
    setPlace((Loop::current().stage().stageWidth() - bg_->width()) / 2, offsetY + clock_->height() / 4);
    setWidth(bg_->width());  // with the half of the clock that stands out
    setHeight(std::max(clock_->height(), bg_->height()));
}

void TimeProgressBar::Start(Container& sprite, Callback<bool, bool> endCallback, double duration) {
    if (duration != -1) duration_ = remainingTime_ = duration;
    StartIn(sprite, [endCallback] {
        if (endCallback) endCallback(true, false);
    });
}

void TimeProgressBar::ShowTimeLeft(double share) {
    const double edge = (1 - share) * quad_->width();
    quad_->setX(std::max(edge, progress_->x()));  // further left, it would bare the strip's far end
    clock_->setX(edge - clock_->width() / 4);
}

void TimeProgressBar::Counted() {
    if (1 - TimeLeftShare() > CLOCK_ANIMATION_THRESHOLD) PulseClock();
}

}  // namespace game
