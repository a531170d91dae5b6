/*
 * Pairs a .png and an .xml of the same path into an atlas from which textures are taken by name or
 * prefix. Load reads the list, then the picture; depending on a constructor flag it goes on to
 * build the atlas or leaves that to LoadAtlas or to the first request for a texture. The callbacks
 * go through loaded_, and the work in progress hangs on life_, which Unload ends.
 */
#include "framework/assets/AtlasLoader.h"

#include "framework/assets/AtlasItemInfo.h"
#include "framework/state/GameInfo.h"

namespace game {

AtlasLoader::AtlasLoader(const std::string& path, bool isBitmapPersistent, bool laodAtlasAfterLoadingAssets,
                         const std::string& assetId)
    : isBitmapPersistent_(isBitmapPersistent), laodAtlasAfterLoadingAssets_(laodAtlasAfterLoadingAssets) {
    Assets& assets = GameInfo::gloablGameInfo().assets();
    // Checked before anything is added, so a refused path leaves neither of its files registered
    // by this loader.
    if (assets.FindAssetIndex(path + ".png", assetId) != NONE) {
        throw Error("Illegal scenario. better that you duplicate the spritesheet!!! " + path);
    }
    picture_ = assets.Asset(assets.AddAsset(path + ".png", false, nullptr, false, false, assetId));
    imageId_ = assets.FindAssetIndex(path + ".png", assetId);
    list_ = assets.Asset(assets.AddAsset(path + ".xml", false, nullptr, true, true, assetId));
}

void AtlasLoader::Load(Scope& scope, Callback<bool> onLoadComplete) {
    if (picture_->isLoadingInProgress() || list_->isLoadingInProgress()) {
        throw Error("A sprite sheet is asked to load while it loads");
    }
    loaded_.Keep(scope, std::move(onLoadComplete));
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const std::string basePath = picture_->isLanguageSpecific()
                                     ? picture_->LanguageBasePath(info.setting().language().path)
                                     : info.assets().globalAssetsPath();
    // A file that is still loaded is skipped: after an Unload with a persistent bitmap only the
    // list is read again.
    if (list_->isLoaded()) return LoadPicture(basePath);
    list_->Load(life_, basePath, [this, basePath] { LoadPicture(basePath); });
}

void AtlasLoader::LoadPicture(const std::string& basePath) {
    if (picture_->isLoaded()) return FilesLoaded();
    picture_->Load(life_, basePath, [this] { FilesLoaded(); });
}

void AtlasLoader::FilesLoaded() {
    if (laodAtlasAfterLoadingAssets_) return BuildAtlas();
    // True speaks for the files here; no atlas has to exist yet.
    loaded_.Tell(true);
}

void AtlasLoader::LoadAtlas(Scope& scope, Callback<bool> onLoadComplete) {
    loaded_.Keep(scope, std::move(onLoadComplete));
    BuildAtlas();
}

void AtlasLoader::BuildAtlas() {
    if (atlas_) return loaded_.Tell(true);
    const BitmapPtr picture = picture_->bitmapData();
    if (!picture) return loaded_.Tell(false);
    Texture::load(life_, picture, [this](const TexturePtr& texture, const std::string&) {
        if (!atlas_) Cut(texture);
        loaded_.Tell(atlas_ != nullptr);
    });
}

void AtlasLoader::Cut(const TexturePtr& texture) {
    // The texture goes to the atlas; if the picture or the list is missing it has no user and is
    // released.
    if (texture && picture_->bitmapData() && list_->xml()) {
        atlas_ = std::make_shared<engine::Atlas>(texture, list_->xml());
    } else if (texture) {
        texture->release();
    }
}

AtlasPtr AtlasLoader::Atlas() {
    // Builds at once instead of going through BuildAtlas; with no list the result is null and a
    // later call tries again.
    if (!atlas_ && picture_->bitmapData()) Cut(Texture::from(picture_->bitmapData()));
    return atlas_;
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
    // Comes first, so that no pending load or upload can bring an atlas back after the release
    // below.
    life_.end();
    if (atlas_) atlas_->release();
    atlas_ = nullptr;
    if (!isBitmapPersistent_) picture_->Unload();
    list_->Unload();
    loaded_.TellLater(false);
}

}  // namespace game
