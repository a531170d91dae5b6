/*
 * Lets a picture rise and fade, then disposes it. The one before is remembered by a weak pointer,
 * so if it is already gone there is nothing to clear away.
 */
#include "activities/common/RisingNumber.h"

namespace game {

namespace {

constexpr double SECONDS = 2, LAST_ALPHA = 0.3;

}  // namespace

void RisingNumber::Show(Clock& clock, Scope& scope, Container& layer, const DisplayPtr& picture,
                        double heights) {
    if (const DisplayPtr before = shown_.lock()) before->dispose();
    rise_.remove();
    shown_ = picture;
    picture->touchable = false;
    layer.addChild(picture);
    // From y 200, a picture 40 high rises by 1.5 heights to y 140.
    rise_ = clock.tween(scope, *picture, SECONDS)
                .y(picture->y() - heights * picture->height())
                .alpha(LAST_ALPHA)
                .then([picture] { picture->dispose(); });
}

}  // namespace game
