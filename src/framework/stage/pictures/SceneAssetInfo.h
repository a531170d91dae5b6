#pragma once

#include <optional>

#include "framework/base/assets/AssetDimensions.h"

namespace game {

/// A file in a scene's list: its number in the registry, and where its image stands.
struct SceneAssetInfo {
    explicit SceneAssetInfo(unsigned assetIndex, const AssetDimensions* assetDimensions = nullptr,
                            bool isPersistent = false)
        : index(assetIndex), isBitmapPersistent(isPersistent) {
        if (assetDimensions) dimensions.emplace().InitFromObject(*assetDimensions);
    }

    unsigned index;
    std::optional<AssetDimensions> dimensions;  // in stage pixels
    bool isBitmapPersistent;                    // its decoded picture outlives the unloading
    bool isEssential = false;                   // without it the scene is not entered
};

}  // namespace game
