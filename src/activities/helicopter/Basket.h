#pragma once

#include "activities/common/SidewaysDrag.h"

namespace game::helicopter {

/// Follows a finger along the bottom of the stage. Caught gifts lie between its back and its front.
class Basket : public Container {
public:
    Basket(const ImagePtr& back, const ImagePtr& front);  // it stands in the middle, above a banner

    void AddGiftToBasket(const DisplayPtr& gift);
    int gifts() const { return childCount() - 2; }
    void StopDragging() { drag_.StopTracking(); }

private:
    SidewaysDrag drag_{0, {}};
};

}  // namespace game::helicopter
