#pragma once

#include <functional>
#include <string>

#include "framework/assets/IAsset.h"

namespace game {

class Scene;

/// A sprite sheet of a scene: its files load with the scene, its texture lives while the scene is shown.
class AtlasInfo {
public:
    AtlasInfo(const std::string& path, Scene& scene, bool isPersistentBitmap = false);

    void LoadAtlasAsync(Scope& scope, std::function<void(bool)> onLoadComplete);  // from the loaded files
    AtlasPtr Atlas();  // built at once when it is missing; none when it can't be
    void Dispose();    // the files stay loaded

    unsigned atlasAssetId() const { return imageId_; }
    unsigned atlasSceneAssetId() const { return sceneAssetId_; }
    bool isPersistentBitmap() const { return isPersistentBitmap_; }

private:
    bool Build(const TexturePtr& texture);

    unsigned imageId_, xmlId_, sceneAssetId_;
    const bool isPersistentBitmap_;
    TexturePtr texture_;
    AtlasPtr atlas_;
    Scope loading_{nullptr};
};

}  // namespace game
