#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/stage/pictures/SheetAtlas.h"

namespace game {

class AtlasItemInfo;

/// A sprite sheet (path + ".png", path + ".xml") of a dialog, a widget or the hub. A game says that it needs
/// one (`NeededSheet`), and a scene's element names its own (`AtlasInfo`).
class AtlasLoader {
public:
    /// One owner for a path and asset id: a second one takes another id and gets a copy of its own.
    /// A persistent sheet keeps its decoded picture when it is unloaded.
    explicit AtlasLoader(const std::string& path, bool isBitmapPersistent = false,
                         bool laodAtlasAfterLoadingAssets = true, const std::string& assetId = "global");

    /// None when the element names no sheet.
    static std::unique_ptr<AtlasLoader> IfGiven(const Xml& element, const char* attribute = "path");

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
