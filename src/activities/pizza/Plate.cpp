#include "activities/pizza/Plate.h"

#include "activities/common/Placing.h"

namespace game::pizza {

namespace {

constexpr double TOPPING_SCALE = 1.5;
constexpr double RETURN_SECONDS = 0.3;

}  // namespace

Plate::Plate(Clock& clock, const DisplayPtr& plate, std::vector<TexturePtr> pictures, const ContainerPtr& air,
             Taker take)
    : clock_(clock),
      pictures_(std::move(pictures)),
      take_(std::move(take)),
      tracker_([this](const DisplayPtr& topping) { OnTopDrag(*topping); },
               [this](const DisplayPtr& topping) { OnTopDrop(topping); }) {
    tracker_.StartTracking(plate, NextPicture(), air);
}

ImagePtr Plate::NextPicture() { return std::make_shared<Image>(pictures_[taken_++ % pictures_.size()]); }

void Plate::OnTopDrag(DisplayObject& topping) {
    topping.name = tracker_.TrackedObject()->name;
    topping.touchable = false;
    topping.setScale(TOPPING_SCALE * DesignScale());
    CentreOn(topping, tracker_.TouchStartPoint());
    home_ = {topping.x(), topping.y()};
}

void Plate::OnTopDrop(const DisplayPtr& topping) {
    if (!take_(topping))
        clock_.tween(life_, *topping, RETURN_SECONDS).x(home_.x).y(home_.y).then([topping] {
            topping->dispose();
        });
    tracker_.StartTracking(nullptr, NextPicture());
}

}  // namespace game::pizza
