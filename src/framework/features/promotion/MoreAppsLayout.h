#pragma once

#include "framework/base/assets/AssetDimensions.h"
#include "framework/stage/strips/CardsGrid.h"

namespace game {

/// Where the pieces of the popup of other apps stand, on a stage that is upright or on its side.
struct MoreAppsLayout {
    MoreAppsLayout(const Stage& stage, double scaleX, double scaleY);

    unsigned cells() const { return static_cast<unsigned>(grid.num_rows * grid.num_cols); }

    AssetDimensions panel, title, panelExit;
    CardsGrid::Layout grid{};
    AssetDimensions poster, badge, posterExit;
};

}  // namespace game
