#pragma once

#include "activities/common/Halves.h"
#include "activities/common/SidewaysDrag.h"
#include "activities/honey_levels/Supplies.h"

namespace game::honey_levels {

/// The bee with the basket. She walks towards the half of the screen that is held, or follows the finger
/// that holds her. She stays for a whole visit, so that no finger is lost between two levels.
class Catcher {
public:
    /// In the middle. The halves go into `ground`, which lies under everything that can be tapped.
    Catcher(const Supplies& supplies, Container& ground, Container& layer);

    double x() const { return nahol_->x(); }
    double width() const { return nahol_->width(); }
    Rect Basket() const;  // the strips that a drop can meet
    Rect Head() const;

    void GoToLeftEdge() { nahol_->setX(0); }
    void AllowDrag(bool allowed);
    bool isSteerable = true;  // fingers are still counted while she isn't

    Notice<Side> halfTouched;

private:
    void HearHalf(Side side, const TouchEvent& event);
    void Step();

    const ClipPtr nahol_;
    SidewaysDrag drag_;
    Halves halves_;
    bool leftPressed_ = false, rightPressed_ = false, isDragged_ = false;
    Scope life_{nullptr};
};

}  // namespace game::honey_levels
