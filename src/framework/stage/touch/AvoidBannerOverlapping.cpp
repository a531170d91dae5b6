/*
 * Moves an object on the stage so that its bottom edge clears the banner, if one shows.
 */
#include "framework/stage/touch/AvoidBannerOverlapping.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

void AvoidBannerOverlapping(DisplayObject& object, const Touch& touch) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const double banner = info.currentBannerHeight();
    if (banner == 0 || !object.parent()) return;
    const double limit = info.stage().stageHeight() - banner;
    const double bottom = object.boundsIn(info.stage()).bottom();
    // With a limit of 934, a bottom at 950 moves by -17 to 933; a finger below the limit brings a
    // higher object down there too.
    if (bottom > limit || touch.global.y > limit) Utils::MoveOnStage(object, {0, limit - 1 - bottom});
}

}  // namespace game
