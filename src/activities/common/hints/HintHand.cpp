#include "activities/common/hints/HintHand.h"

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game {

void HintHand::Show(Container& layer, Point fingertip, const std::function<void(Scope&, Image&)>& move) {
    Remove();
    if (!sheet_.has(picture_)) return;
    hand_ = Scaled(Smoothed(sheet_.MakeImage(picture_)), 0.5);
    hand_->touchable = false;
    hand_->setRotation(Utils::deg2rad(45));
    hand_->setPlace(fingertip.x, fingertip.y);
    layer.addChild(hand_);
    move(showing_, *hand_);
}

void HintHand::Remove() {
    showing_.end();
    if (const ImagePtr hand = std::exchange(hand_, nullptr)) hand->dispose();
}

}  // namespace game
