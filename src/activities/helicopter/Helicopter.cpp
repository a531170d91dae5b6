#include "activities/helicopter/Helicopter.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"

namespace game::helicopter {

namespace {

constexpr double HATCH = 0.75;  // of its height

// A second drop: its chance, and shares of the room.
constexpr double SECOND_DROP_CHANCE = 0.5;
constexpr double EARLY_ENOUGH = 0.6, FAR_END = 0.2;

}  // namespace

Helicopter::Helicopter(Clock& clock, Scope& scope, ClipPtr clip, double passSeconds,
                       std::function<void()> onDropPoint)
    : clock_(clock),
      clip_(std::move(clip)),
      passSeconds_(passSeconds),
      onDropPoint_(std::move(onDropPoint)),
      flying_(&scope) {
    clip_->setPlace(StageWidth(), 0);
    clock.add(scope, *clip_);
    HelicoperTweenCompleted();
}

bool Helicopter::isWhollyOnStage() const { return left() >= 0 && left() <= room(); }

void Helicopter::Release(DisplayObject& load) {
    load.setPlace(left() + (clip_->width() - load.width()) / 2, HATCH * clip_->height());

    dropPoint_.reset();
    const bool isEarly = toRight_ ? load.x() < EARLY_ENOUGH * room() : load.x() > EARLY_ENOUGH * room();
    if (isEarly && Loop::current().random() < SECOND_DROP_CHANCE)
        dropPoint_ = std::trunc(((toRight_ ? 1 - FAR_END : 0) + Between(0, FAR_END)) * room());
}

void Helicopter::HelicoperTweenCompleted() {
    const double width = clip_->width();
    dropPoint_ = std::trunc(Between(0, StageWidth() - width));
    toRight_ = !toRight_;
    clip_->setScaleX(std::copysign(clip_->scaleX(), toRight_ ? -1.0 : 1.0));
    clock_.tween(flying_, *clip_, passSeconds_)
        .x(toRight_ ? StageWidth() + width : -width)
        .each([this] { GiftsHandler(); })
        .then([this] { HelicoperTweenCompleted(); });
}

void Helicopter::GiftsHandler() {
    if (!dropPoint_ || !isWhollyOnStage()) return;
    if (toRight_ ? left() >= *dropPoint_ : left() <= *dropPoint_) onDropPoint_();
}

double Helicopter::left() const { return std::trunc(clip_->bounds().x); }

double Helicopter::room() const { return std::trunc(StageWidth() - clip_->width()); }

}  // namespace game::helicopter
