/*
 * Finds or registers a picture and a definition in the game's assets, and loads whichever of the
 * two is not there yet.
 */
#include "framework/stage/animation/ParticleLoader.h"

#include "framework/base/assets/AssetsLoader.h"
#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

AssetPtr Register(const std::string& file, const std::string& assetId) {
    Assets& assets = GlobalGameInfo::Instance().assets();
    // Looks for a registered asset before adding one, which is how loaders of the same path and id
    // come to share it, along with its loaded state.
    const unsigned known = assets.FindAssetIndex(file, assetId);
    return assets.Asset(known != NONE ? known : assets.AddAsset(file, false, nullptr, true, true, assetId));
}

}  // namespace

ParticleLoader::ParticleLoader(const std::string& path, const std::string& assetId)
    : picture_(Register(path + ".png", assetId)), definition_(Register(path + ".pex", assetId)) {}

void ParticleLoader::Load(Scope& scope, std::function<void()> onLoadComplete) {
    const std::string basePath = GlobalGameInfo::Instance().FolderOf(*picture_);  // of both files
    std::vector<AssetLoadInfo> missing;
    // If another loader has already brought in the picture, only the definition is loaded. With
    // both there the list is empty.
    for (const AssetPtr& file : {definition_, picture_})
        if (!file->isLoaded()) missing.push_back({file, basePath});
    AssetsLoader(scope, missing, std::move(onLoadComplete));
}

void ParticleLoader::Unload() {
    picture_->Unload();
    definition_->Unload();
}

TexturePtr ParticleLoader::texture() const { return picture_->texture(); }

Xml ParticleLoader::xml() const { return definition_->xml(); }

}  // namespace game
