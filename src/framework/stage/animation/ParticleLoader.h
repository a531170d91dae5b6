#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/base/assets/IAsset.h"

namespace game {

/// The two files of a particle effect: path + ".png" and path + ".pex". Loaders of one path and asset id
/// share them.
class ParticleLoader {
public:
    explicit ParticleLoader(const std::string& path, const std::string& assetId = "global");

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void Unload();

    TexturePtr texture() const;  // none while it is not loaded
    Xml xml() const;
    std::vector<AssetPtr> files() const { return {picture_, definition_}; }

private:
    AssetPtr picture_, definition_;
};

}  // namespace game
