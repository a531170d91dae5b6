#include "framework/screens/selection/SectionsGridInfo.h"

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/screens/selection/CardParts.h"

namespace game {

SectionsGridInfo::SectionsGridInfo(const Xml& gridXml, bool bannerEnabled)
    : layout_(ReadGridLayout(gridXml)),
      isFullTouchScreenDisabled_(gridXml.isTrue("is_full_touch_screen_disabled")) {
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    if (bannerEnabled) layout_.grid_height -= info.bannerHeight() / info.stage().stageHeight();
    if (gridXml.has("bg")) bgAssetIndex_ = info.assets().AddAsset(RequiredText(gridXml, "bg"));
}

std::shared_ptr<CardsGrid> SectionsGridInfo::InstantiateGrid(std::vector<DisplayPtr> items,
                                                             DisplayPtr bgImage) const {
    CardsGrid::Layout layout = layout_;
    layout.bgImage = std::move(bgImage);
    return std::make_shared<CardsGrid>(std::move(items), layout);
}

}  // namespace game
