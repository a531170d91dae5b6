/*
 * Scrolls one picture without a seam by moving two copies down by the same step each frame and
 * putting the one that has left the bottom back on top.
 */
#include "activities/jumper/screens/InfiniteBackground.h"

#include "framework/stage/display/Display.h"

namespace game::jumper {

InfiniteBackground::InfiniteBackground(const TexturePtr& picture, const Rect& place, double speed)
    : lower_(Utils::CreateImage(picture, place.x, place.y, place.width, place.height)),
      upper_(Utils::CreateImage(picture, place.x, place.y - place.height, place.width, place.height)),
      height_(place.height),
      initialSpeed_(speed),
      speed_(speed) {
    addChild(lower_);
    addChild(upper_);
}

void InfiniteBackground::Run() {
    frame.listen(running_.anew(), [this] { MoveDown(); });
}

void InfiniteBackground::MoveDown() {
    lower_->setY(lower_->y() + speed_);
    upper_->setY(upper_->y() + speed_);
    if (lower_->y() < height_) return;
    std::swap(lower_, upper_);
    // Placed from the other copy, it keeps the overshoot: at height 800 a lower copy at 801 leaves
    // the other at 1, and goes to -799.
    upper_->setY(lower_->y() - height_);
}

}  // namespace game::jumper
