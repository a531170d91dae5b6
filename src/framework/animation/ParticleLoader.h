#pragma once

#include <functional>
#include <string>

#include "framework/assets/IAsset.h"
#include "framework/utils/Completion.h"

namespace game {

/// The two files of a particle effect: path + ".png" and path + ".pex". Loaders of one path share them.
class ParticleLoader {
public:
    explicit ParticleLoader(const std::string& path);

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void Unload();

    TexturePtr texture() const;  // none while it is not loaded
    Xml xml() const;

private:
    AssetPtr picture_, definition_;
};

}  // namespace game
