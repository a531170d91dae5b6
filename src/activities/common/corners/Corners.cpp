#include "activities/common/corners/Corners.h"

#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

// In design units, as `content/scenes/` has them.
const AssetDimensions BACK(18, 18, 104, 104), COUNTER(550, 32, 200, 71);

AssetDimensions OnStage(const AssetDimensions& design) {
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    return AssetDimensions::CreateScaledDim(design.x, design.y, design.width, design.height, info.scaleX(),
                                            info.scaleY());
}

}  // namespace

AssetDimensions BackButtonPlace() { return OnStage(BACK); }

void PlaceBackButton(DisplayObject& button) { BackButtonPlace().InitDisplayObjectDims(button); }

void PlaceCoinsCounter(CoinsCounter& counter) {
    const AssetDimensions place = OnStage(COUNTER);
    counter.setPlace(place.x, place.y);
}

}  // namespace game
