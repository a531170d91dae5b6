#include "engine/effects/FillBar.h"

#include <algorithm>

namespace engine {

FillBar::FillBar(Direction direction, DisplayPtr ground, DisplayPtr fill)
    : direction_(direction), fill_(std::move(fill)) {
    addChild(ground);
    addChild(fill_);
    const Point middle = ground->bounds().centre();
    const Rect size = fill_->bounds();
    full_ = {middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height};
    show();
}

void FillBar::setValue(double value) {
    value_ = std::clamp(value, 0.0, 100.0);
    show();
}

void FillBar::show() {
    const double part = value_ / 100;
    const bool up = direction_ == Direction::up;
    up ? fill_->setHeight(full_.height * part) : fill_->setWidth(full_.width * part);
    const Rect place = fill_->bounds();
    fill_->setPlace(fill_->x() + full_.x - place.x,
                    fill_->y() + (up ? full_.bottom() - place.bottom() : full_.y - place.y));
}

}  // namespace engine
