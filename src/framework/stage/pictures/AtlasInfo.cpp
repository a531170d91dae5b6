#include "framework/stage/pictures/AtlasInfo.h"

#include <map>

#include "framework/screens/scenes/Scene.h"

namespace game {

namespace {

using Replacements = std::map<TexturePtr, TexturePtr>;

void Replace(const Container& root, const Replacements& replacements) {
    const auto replacementOf = [&replacements](const TexturePtr& texture) {
        const auto found = replacements.find(texture);
        return found == replacements.end() ? nullptr : found->second;
    };
    for (const DisplayPtr& object : root.children()) {
        if (const auto container = std::dynamic_pointer_cast<Container>(object)) {
            Replace(*container, replacements);
        } else if (const auto clip = std::dynamic_pointer_cast<Clip>(object)) {
            for (int i = 0; i < clip->frameCount(); ++i)
                if (const TexturePtr fresh = replacementOf(clip->frameTexture(i)))
                    clip->setFrameTexture(i, fresh);
        } else if (const auto image = std::dynamic_pointer_cast<Image>(object)) {
            if (const TexturePtr fresh = replacementOf(image->texture())) image->setTexture(fresh);
        }
    }
}

}  // namespace

AtlasInfo::AtlasInfo(const std::string& path, Scene& scene, bool isPersistentBitmap)
    : isPersistentBitmap_(isPersistentBitmap) {
    Assets& assets = scene.gameInfo().assets();
    const std::string owner = std::to_string(scene.sceneId());
    imageId_ = assets.AddAsset(path + ".png", false, nullptr, false, false, owner);
    const unsigned listId = assets.AddAsset(path + ".xml", false, nullptr, true, true, owner);
    sceneAssetId_ = scene.AddSceneAsset(SceneAssetInfo(imageId_, nullptr, isPersistentBitmap), false);
    for (const unsigned file : {sceneAssetId_, scene.AddSceneAsset(SceneAssetInfo(listId), false)})
        scene.AssetInfo(file).isEssential = true;
    picture_ = assets.Asset(imageId_);
    list_ = assets.Asset(listId);
    sheet_ = std::make_unique<SheetAtlas>(picture_, list_, isPersistentBitmap);
}

void AtlasInfo::ChangeLanguage(const Container& shown) {
    if (!picture_->isLanguageSpecific()) return;
    auto fresh = std::make_unique<SheetAtlas>(picture_, list_, isPersistentBitmap_);
    const AtlasPtr before = sheet_->Atlas(), now = fresh->Atlas();
    if (!before || !now) return;
    Replacements replacements;
    for (const std::string& name : before->names()) replacements[before->texture(name)] = now->texture(name);
    Replace(shown, replacements);
    earlier_.push_back(std::exchange(sheet_, std::move(fresh)));
}

void AtlasInfo::Dispose() {
    sheet_->Release();
    for (const auto& sheet : earlier_) sheet->Release();
    earlier_.clear();
}

}  // namespace game
