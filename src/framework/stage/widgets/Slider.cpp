#include "framework/stage/widgets/Slider.h"

#include <algorithm>

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

constexpr double KNOB_SCALE = 1.5;
constexpr double GLIDE_SECONDS = 0.3;

}  // namespace

Slider::Slider(const TexturePtr& bg, const TexturePtr& pointer, Handler slideDoneFunction,
               Handler slideInProgressFunction)
    : bg_(std::make_shared<Image>(bg)),
      pointer_(std::make_shared<Image>(pointer)),
      pointerScale_(GlobalGameInfo::Instance().scale() * KNOB_SCALE),
      slideDoneFunction_(std::move(slideDoneFunction)),
      slideInProgressFunction_(std::move(slideInProgressFunction)),
      drag_(
          nullptr,
          [this] {
              if (slideDoneFunction_) slideDoneFunction_(goal_);
          },
          [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { OnPointerMove(*touch); }) {
    bg_->setPivot(0, bg_->height() / 2);
    pointer_->setPivot(pointer_->width() / 2, pointer_->height() / 2);
    bg_->setScale(GlobalGameInfo::Instance().scale());
    pointer_->setScale(pointerScale_);
    pointer_->setY(std::max(pointer_->height(), bg_->height()) / 2);
    bg_->setY(pointer_->y());
    addChild(bg_);
    addChild(pointer_);

    const auto area = std::make_shared<Quad>(width(), height(), 0);  // a finger need not hit the knob
    area->setAlpha(0);
    addChild(area);

    drag_.DisableLocationUpdate = true;
    added.listen(life(), [this] { drag_.StartTracking(shared_from_this()); });
}

double Slider::value() const { return pointer_->x() / bg_->width(); }

void Slider::SetValue(double value) {
    goal_ = std::clamp(value, 0.0, 1.0);
    Loop::current().clock().tween(glide_.anew(), *pointer_, GLIDE_SECONDS).x(goal_ * bg_->width());
}

void Slider::setWidth(double width) {
    Container::setWidth(width);
    if (scaleX() != 0) pointer_->setScaleX(pointerScale_ / scaleX());
}

void Slider::setHeight(double height) {
    Container::setHeight(height);
    if (scaleY() != 0) pointer_->setScaleY(pointerScale_ / scaleY());
}

void Slider::OnPointerMove(const Touch& touch) {
    glide_.end();
    pointer_->setX(std::clamp(touch.in(*this).x, 0.0, bg_->width()));
    goal_ = value();
    if (slideInProgressFunction_) slideInProgressFunction_(goal_);
}

}  // namespace game
