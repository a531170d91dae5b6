/*
 * Registers a sheet's .png and .xml as files of one scene and gets the atlas from them through a
 * SheetAtlas. When the picture depends on the language, ChangeLanguage cuts a second atlas from
 * the same two assets and moves the images and clips below a container from the old textures to
 * the new ones, matched by name. The old sheets are collected in earlier_ and given back only by
 * Dispose.
 */
#include "framework/stage/pictures/AtlasInfo.h"

#include <map>

#include "framework/stage/pictures/SceneAssets.h"

namespace game {

namespace {

using Replacements = std::map<TexturePtr, TexturePtr>;

// Goes down the tree through every nested container. A null replacement counts the same as none at
// all: the object then keeps the texture it has.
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

AtlasInfo::AtlasInfo(const std::string& path, SceneAssets& files, bool isPersistentBitmap)
    : isPersistentBitmap_(isPersistentBitmap) {
    sceneAssetId_ = files.AddOwnFile(path + ".png", false);
    const unsigned list = files.AddOwnFile(path + ".xml");
    for (const unsigned file : {sceneAssetId_, list}) files.AssetInfo(file).isEssential = true;
    // Fetched only after both files are added: the reference points into the scene's vector, which
    // may move its elements when it grows.
    SceneAssetInfo& picture = files.AssetInfo(sceneAssetId_);
    picture.isBitmapPersistent = isPersistentBitmap;
    imageId_ = picture.index;
    picture_ = files.Asset(sceneAssetId_);
    list_ = files.Asset(list);
    sheet_ = std::make_unique<SheetAtlas>(picture_, list_, isPersistentBitmap);
}

void AtlasInfo::ChangeLanguage(const Container& shown) {
    if (!picture_->isLanguageSpecific()) return;
    auto fresh = std::make_unique<SheetAtlas>(picture_, list_, isPersistentBitmap_);
    // The current sheet hands out the atlas that it has already cut, while the fresh one cuts from
    // what the assets hold now.
    const AtlasPtr before = sheet_->Atlas(), now = fresh->Atlas();
    // Nothing has been changed up to here, so without both atlases the old sheet simply stays in
    // use.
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
