#include "framework/stage/widgets/CountdownBar.h"

#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double INSET = 0.009;  // of the frame's width
constexpr double PULSE_SECONDS = 1.5, PULSE_GROWTH = 1.5;

/// Without one of them the others still show the time.
TexturePtr Picture(const AtlasPtr& atlas, const char* name) {
    return WantedPicture(*atlas, name, "The sheet of a countdown bar");
}

}  // namespace

CountdownBar::CountdownBar(const AtlasPtr& atlas, Clock& juggler, double duration)
    : duration_(duration),
      remainingTime_(duration),
      bg_(Utils::CreateImage(Picture(atlas, BG_IMAGE_NAME), 0, 0)),
      progress_(std::make_shared<Image>(Picture(atlas, PROGRESS_IMAGE_NAME))),
      clock_(std::make_shared<Image>(Picture(atlas, CLOCK_IMAGE_NAME))),
      juggler_(juggler) {
    const Rect strip = bg_->bounds().grown(-INSET * bg_->width());
    progress_->setPlace(strip.x, strip.y);
    progress_->setWidth(strip.width);
    progress_->setHeight(strip.height);
    clock_->name = CLOCK_IMAGE_NAME;
    Utils::AlignPivots(*clock_);
    quad_ = std::make_shared<Quad>(strip.width, strip.height + 2 * MASK_OVERHANG);
    progress_->setMask(quad_, true);
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{bg_, progress_, clock_, quad_}) {
        addChild(part);
    }
    addedToStage.listen(life(), [this] { counting_.resume(); });
    removedFromStage.listen(life(), [this] { counting_.pause(); });
}

void CountdownBar::StartIn(Container& sprite, std::function<void()> onTimeUp) {
    onTimeUp_ = std::move(onTimeUp);
    sprite.addChild(shared_from_this());
    Count();
}

void CountdownBar::Pause() {
    if (!std::exchange(paused_, true)) counting_.remove();
}

void CountdownBar::Resume() {
    if (std::exchange(paused_, false)) Count();
}

void CountdownBar::AddTime(double time) {
    Pause();
    remainingTimeToAdd_ += time;
    frame.listen(adding_.anew(), [this] { AddSecond(); });
}

void CountdownBar::Count() {
    counting_.remove();
    counting_ = juggler_.tween(life(), remainingTime_)
                    .number(remainingTime_, 0, [this](double timeLeft) { CountDown(timeLeft); })
                    .then([tell = onTimeUp_] {
                        if (tell) tell();
                    });
    if (!stage()) counting_.pause();
}

void CountdownBar::CountDown(double timeLeft) {
    remainingTime_ = timeLeft;
    if (timeLeft <= 0) return;
    ShowTimeLeft(std::min(TimeLeftShare(), 1.0));
    Counted();
}

void CountdownBar::AddSecond() {
    if (remainingTimeToAdd_ > 0) {
        ++remainingTime_, ++addedTime_;
        --remainingTimeToAdd_;
        ShowTimeLeft(std::clamp(TimeLeftShare(), 0.0, 1.0));
    }
    if (remainingTimeToAdd_ > 0) return;
    adding_.end();
    Resume();
}

bool CountdownBar::PulseClock() {
    if (std::exchange(clockAnimationDone_, true)) return false;
    juggler_.tween(life(), *clock_, PULSE_SECONDS, easeInOutBack).grow(PULSE_GROWTH).repeat(4).reverse();
    return true;
}

}  // namespace game
