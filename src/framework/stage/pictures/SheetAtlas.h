#pragma once

#include "framework/base/assets/IAsset.h"
#include "framework/base/utils/Completion.h"

namespace game {

/// The texture and the named pictures of a sprite sheet whose two files are loaded.
class SheetAtlas {
public:
    /// A persistent picture stays decoded when its texture is made: the next one needs no time for that.
    SheetAtlas(AssetPtr picture, AssetPtr list, bool isPersistent = false)
        : picture_(std::move(picture)), list_(std::move(list)), isPersistent_(isPersistent) {}

    void Load(Scope& scope, Callback<bool> onLoadComplete);  // between rounds
    AtlasPtr Atlas();                                        // at once; none when it can't be built
    void Release();                                          // who still waits is told of a failure

private:
    BitmapPtr Picture() const;
    void Cut(const TexturePtr& texture);

    AssetPtr picture_, list_;
    const bool isPersistent_;
    AtlasPtr atlas_;
    Completion<bool> loaded_;
    Scope uploading_{nullptr};
};

}  // namespace game
