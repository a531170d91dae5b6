#include "activities/common/corners/PlacedButton.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/utils/Required.h"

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

AtlasItemInfo RequiredButton(const Xml& game, std::string_view element) {
    const Xml button = Required(game, element);
    AtlasItemInfo item(button, RequiredText(button, "name"));
    item.dim.RequireSize();
    return item;
}

}  // namespace game
