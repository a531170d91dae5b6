#pragma once

#include <string>
#include <vector>

#include "framework/stage/pictures/SheetAtlas.h"

namespace game {

class SceneAssets;

/// A sprite sheet of a scene: its files load with the scene, its texture lives while the scene is shown.
class AtlasInfo {
public:
    AtlasInfo(const std::string& path, SceneAssets& files, bool isPersistentBitmap = false);

    void LoadAtlasAsync(Scope& scope, Callback<bool> onLoadComplete) { sheet_->Load(scope, onLoadComplete); }
    AtlasPtr Atlas() { return sheet_->Atlas(); }  // built at once when it is missing; none when it can't be
    /// Its files have come in another language: what shows one of its pictures there shows the new one.
    void ChangeLanguage(const Container& shown);
    void Dispose();  // the files stay loaded

    unsigned atlasAssetId() const { return imageId_; }
    unsigned atlasSceneAssetId() const { return sceneAssetId_; }
    bool isPersistentBitmap() const { return isPersistentBitmap_; }

private:
    unsigned imageId_, sceneAssetId_;
    const bool isPersistentBitmap_;
    AssetPtr picture_, list_;
    std::unique_ptr<SheetAtlas> sheet_;
    std::vector<std::unique_ptr<SheetAtlas>> earlier_;  // what is off the stage may still show them
};

}  // namespace game
