#pragma once

#include <string>
#include <vector>

#include "framework/base/assets/AssetsLoader.h"
#include "framework/stage/pictures/SceneAssetInfo.h"

namespace game {

class Assets;

/// Loads the first entries of a list, each from the folder of the language or from the global one.
class SceneAssetsLoader : public AssetsLoader {
public:
    SceneAssetsLoader() = default;
    /// The callback may come before this returns: always for an empty list.
    SceneAssetsLoader(Scope& scope, const std::vector<SceneAssetInfo>& sceneAssets, const Assets& assets,
                      const std::string& languageBasePath, std::function<void()> onLoadComplete,
                      unsigned numAssets = NONE);
};

}  // namespace game
