#pragma once

#include <string>

#include "framework/assets/SheetAtlas.h"

namespace game {

class Scene;

/// A sprite sheet of a scene: its files load with the scene, its texture lives while the scene is shown.
class AtlasInfo {
public:
    AtlasInfo(const std::string& path, Scene& scene, bool isPersistentBitmap = false);

    void LoadAtlasAsync(Scope& scope, Callback<bool> onLoadComplete) { sheet_->Load(scope, onLoadComplete); }
    AtlasPtr Atlas() { return sheet_->Atlas(); }  // built at once when it is missing; none when it can't be
    void Dispose() { sheet_->Release(); }         // the files stay loaded

    unsigned atlasAssetId() const { return imageId_; }
    unsigned atlasSceneAssetId() const { return sceneAssetId_; }
    bool isPersistentBitmap() const { return isPersistentBitmap_; }

private:
    unsigned imageId_, sceneAssetId_;
    const bool isPersistentBitmap_;
    std::unique_ptr<SheetAtlas> sheet_;
};

}  // namespace game
