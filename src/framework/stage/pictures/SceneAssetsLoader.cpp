/*
 * Turns the front of a scene's list into pairs of asset and folder, and leaves the loading itself
 * to the AssetsLoader base.
 */
#include "framework/stage/pictures/SceneAssetsLoader.h"

#include "framework/base/assets/Assets.h"

namespace game {

namespace {

std::vector<AssetLoadInfo> FirstOf(const std::vector<SceneAssetInfo>& sceneAssets, const Assets& assets,
                                   const std::string& languageBasePath, std::size_t numAssets) {
    std::vector<AssetLoadInfo> loads;
    // The smaller number wins: of 5 entries, numAssets 2 takes 2 and numAssets 9 takes all 5.
    for (std::size_t i = 0; i < std::min(sceneAssets.size(), numAssets); ++i) {
        const AssetPtr asset = assets.Asset(sceneAssets[i].index);
        loads.push_back({asset, asset->isLanguageSpecific() ? asset->LanguageBasePath(languageBasePath)
                                                            : assets.globalAssetsPath()});
    }
    return loads;
}

}  // namespace

// FirstOf has read the list before the base starts, so the caller's vector may be a local one, as
// it is in SceneAssets::Load.
SceneAssetsLoader::SceneAssetsLoader(Scope& scope, const std::vector<SceneAssetInfo>& sceneAssets,
                                     const Assets& assets, const std::string& languageBasePath,
                                     std::function<void()> onLoadComplete, unsigned numAssets)
    : AssetsLoader(scope, FirstOf(sceneAssets, assets, languageBasePath, numAssets),
                   std::move(onLoadComplete)) {}

}  // namespace game
