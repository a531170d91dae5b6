#pragma once

#include "framework/stage/strips/CardsGrid.h"

namespace game {

/// What a `grid` element says, and the grids of cards made by it.
class SectionsGridInfo {
public:
    explicit SectionsGridInfo(const Xml& gridXml, bool bannerEnabled = false);  // with one: room for it

    std::shared_ptr<CardsGrid> InstantiateGrid(std::vector<DisplayPtr> items,
                                               DisplayPtr bgImage = nullptr) const;

    unsigned bgAssetIndex() const { return bgAssetIndex_; }  // in the registry, or NONE
    bool isFullTouchScreenDisabled() const { return isFullTouchScreenDisabled_; }
    unsigned gridSize() const { return static_cast<unsigned>(layout_.num_rows * layout_.num_cols); }

private:
    CardsGrid::Layout layout_;
    unsigned bgAssetIndex_ = NONE;
    bool isFullTouchScreenDisabled_;
};

}  // namespace game
