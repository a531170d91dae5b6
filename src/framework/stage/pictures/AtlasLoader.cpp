/*
 * Registers the two files of a sheet, loads them and then has a SheetAtlas build the atlas. Load
 * passes control to FilesLoaded, which either reports at once or waits for the texture. The work
 * runs in life_, which Unload ends, while the caller's scope goes only to the kept callback.
 */
#include "framework/stage/pictures/AtlasLoader.h"

#include "framework/base/assets/AssetsLoader.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

AtlasLoader::AtlasLoader(const std::string& path, bool isBitmapPersistent, bool laodAtlasAfterLoadingAssets,
                         const std::string& assetId)
    : isBitmapPersistent_(isBitmapPersistent), laodAtlasAfterLoadingAssets_(laodAtlasAfterLoadingAssets) {
    Assets& assets = GlobalGameInfo::Instance().assets();
    if (assets.FindAssetIndex(path + ".png", assetId) != NONE) {
        throw Error("Illegal scenario. better that you duplicate the spritesheet!!! " + path);
    }
    picture_ = assets.Asset(assets.AddAsset(path + ".png", false, nullptr, false, false, assetId));
    imageId_ = assets.FindAssetIndex(path + ".png", assetId);
    list_ = assets.Asset(assets.AddAsset(path + ".xml", false, nullptr, true, true, assetId));
    sheet_ = std::make_unique<SheetAtlas>(picture_, list_, isBitmapPersistent);
}

std::unique_ptr<AtlasLoader> AtlasLoader::IfGiven(const Xml& element, const char* attribute) {
    return element.has(attribute) ? std::make_unique<AtlasLoader>(element.attribute(attribute)) : nullptr;
}

void AtlasLoader::Load(Scope& scope, Callback<bool> onLoadComplete) {
    // Checked before the callback is kept, so a refused call leaves the one that waits for the
    // running load in place.
    if (picture_->isLoadingInProgress() || list_->isLoadingInProgress()) {
        throw Error("A sprite sheet is asked to load while it loads");
    }
    loaded_.Keep(scope, std::move(onLoadComplete));
    const std::string basePath = GlobalGameInfo::Instance().FolderOf(*picture_);  // of both files
    AssetsLoader(life_, {{list_, basePath}, {picture_, basePath}}, [this] { FilesLoaded(); });
}

void AtlasLoader::FilesLoaded() {
    // Without the atlas step, true means only that the loading has ended. With it, the result
    // tells whether there is an atlas.
    if (!laodAtlasAfterLoadingAssets_) return loaded_.Tell(true);
    sheet_->Load(life_, [this](bool isBuilt) { loaded_.Tell(isBuilt); });
}

TexturePtr AtlasLoader::AtlasTexture(const AtlasItemInfo& info) { return AtlasTextureFromName(info.name); }

TexturePtr AtlasLoader::AtlasTextureFromName(std::string_view name) {
    const AtlasPtr atlas = Atlas();
    return atlas ? atlas->texture(name) : nullptr;
}

std::vector<TexturePtr> AtlasLoader::AtlasTextures(std::string_view prefix) {
    const AtlasPtr atlas = Atlas();
    return atlas ? atlas->textures(prefix) : std::vector<TexturePtr>();
}

void AtlasLoader::Unload() {
    // The running work ends first, so that it can't go on with a sheet and files that are being
    // let go.
    life_.end();
    sheet_->Release();
    // A persistent picture that is idle stays; one still loading is unloaded like any other, since
    // its load is being given up. The list goes in either case.
    if (!isBitmapPersistent_ || picture_->isLoadingInProgress()) picture_->Unload();
    list_->Unload();
    loaded_.TellLater(false);
}

}  // namespace game
