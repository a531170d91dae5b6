#include "activities/common/corners/PlacedButton.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"

namespace game {

void ShowPlacedButton(Scope& scope, Container& layer, const NeededSheet& sheet, const AtlasItemInfo& item,
                      std::function<void()> onTap) {
    const ImagePtr button = Smoothed(sheet.MakeImage(item.name));
    item.dim.InitDisplayObjectDims(*button);
    layer.addChild(button);
    OnTap(scope, button, [onTap] {
        Click();
        onTap();
    });
}

}  // namespace game
