#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/stage/pictures/SheetAtlas.h"

namespace game {

class AtlasItemInfo;

/// A sprite sheet (path + ".png", path + ".xml") of an activity, a dialog or a widget.
class AtlasLoader {
public:
    /// One owner for a path and asset id: a second one takes another id and gets a copy of its own.
    /// A persistent sheet keeps its decoded picture when it is unloaded.
    explicit AtlasLoader(const std::string& path, bool isBitmapPersistent = false,
                         bool laodAtlasAfterLoadingAssets = true, const std::string& assetId = "global");

    void Load(Scope& scope, Callback<bool> onLoadComplete = nullptr);        // the files, then the atlas
    void LoadAtlas(Scope& scope, Callback<bool> onLoadComplete = nullptr) {  // from the loaded files
        sheet_->Load(scope, std::move(onLoadComplete));
    }
    void Unload();

    AtlasPtr Atlas() { return sheet_->Atlas(); }  // built at once when it is missing; none when it can't be
    TexturePtr AtlasTexture(const AtlasItemInfo& info);
    TexturePtr AtlasTextureFromName(std::string_view name);
    std::vector<TexturePtr> AtlasTextures(std::string_view prefix);  // sorted by name: a clip's frames

    unsigned ImageAssetId() const { return imageId_; }
    std::vector<AssetPtr> files() const { return {picture_, list_}; }

private:
    void FilesLoaded();

    AssetPtr picture_, list_;
    unsigned imageId_;
    const bool isBitmapPersistent_, laodAtlasAfterLoadingAssets_;
    std::unique_ptr<SheetAtlas> sheet_;
    Completion<bool> loaded_;
    Scope life_{nullptr};
};

}  // namespace game
