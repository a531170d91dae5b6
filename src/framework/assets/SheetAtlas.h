#pragma once

#include "framework/assets/IAsset.h"
#include "framework/utils/Completion.h"

namespace game {

/// The texture and the named pictures of a sprite sheet whose two files are loaded.
class SheetAtlas {
public:
    SheetAtlas(AssetPtr picture, AssetPtr list) : picture_(std::move(picture)), list_(std::move(list)) {}

    void Load(Scope& scope, Callback<bool> onLoadComplete);  // between rounds
    AtlasPtr Atlas();                                        // at once; none when it can't be built
    void Release();                                          // who still waits is told of a failure

private:
    void Cut(const TexturePtr& texture);

    AssetPtr picture_, list_;
    AtlasPtr atlas_;
    Completion<bool> loaded_;
    Scope uploading_{nullptr};
};

}  // namespace game
