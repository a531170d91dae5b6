#include "framework/stage/touch/AvoidBannerOverlapping.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

void AvoidBannerOverlapping(DisplayObject& object, const Touch& touch) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const double banner = info.currentBannerHeight();
    if (banner == 0 || !object.parent()) return;
    const double limit = info.stage().stageHeight() - banner;
    const Rect bounds = object.boundsIn(info.stage());
    if (bounds.bottom() <= limit && touch.global.y <= limit) return;
    const Point top = object.parent()->toOwn({0, limit - bounds.height + object.pivotY() * object.scaleY()});
    object.setY(top.y - object.ownBounds().y - 1);
}

}  // namespace game
