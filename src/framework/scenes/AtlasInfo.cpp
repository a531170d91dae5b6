/*
 * Registers the image and the list of a sprite sheet with the assets and the scene, then builds
 * the sheet over both. The path comes without an ending: "ui/icons" stands for "ui/icons.png" and
 * "ui/icons.xml".
 */
#include "framework/scenes/AtlasInfo.h"

#include "framework/scenes/Scene.h"

namespace game {

AtlasInfo::AtlasInfo(const std::string& path, Scene& scene, bool isPersistentBitmap)
    : isPersistentBitmap_(isPersistentBitmap) {
    Assets& assets = scene.gameInfo().assets();
    const std::string owner = std::to_string(scene.sceneId());
    imageId_ = assets.AddAsset(path + ".png", false, nullptr, false, false, owner);
    const unsigned listId = assets.AddAsset(path + ".xml", false, nullptr, true, true, owner);
    sceneAssetId_ = scene.AddSceneAsset(SceneAssetInfo(imageId_, nullptr, isPersistentBitmap), false);
    // Both are marked, since the sheet needs its image and its list together.
    for (const unsigned file : {sceneAssetId_, scene.AddSceneAsset(SceneAssetInfo(listId), false)})
        scene.AssetInfo(file).isEssential = true;
    sheet_ = std::make_unique<SheetAtlas>(assets.Asset(imageId_), assets.Asset(listId), isPersistentBitmap);
}

}  // namespace game
