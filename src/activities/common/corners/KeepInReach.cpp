#include "activities/common/corners/KeepInReach.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/Corners.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

Point WayIntoReach(const Rect& start) {
    const Rect stage{0, 0, StageWidth(), StageHeight()};
    Rect place = start;
    if (SharedArea(place, stage) < Area(place) / 2) {
        place.x = std::clamp(place.x, 0.0, std::max(0.0, stage.width - place.width));
        place.y = std::clamp(place.y, 0.0, std::max(0.0, stage.height - place.height));
    }
    const AssetDimensions back = BackButtonPlace();
    const Rect button{back.x, back.y, back.width, back.height};
    if (place.overlaps(button)) {
        const double toRight = button.right() - place.x, down = button.bottom() - place.y;
        (toRight < down ? place.x : place.y) += std::min(toRight, down);
    }
    return {place.x - start.x, place.y - start.y};
}

void KeepInReach(DisplayObject& thing) {
    Utils::MoveOnStage(thing, WayIntoReach(thing.boundsIn(GameInfo::gloablGameInfo().stage())));
}

}  // namespace game
