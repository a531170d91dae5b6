/*
 * Makes a sheet's atlas from its loaded files, either by an upload that ends later (Load) or at
 * once (Atlas). Both ways meet in Cut, which keeps the first atlas made.
 */
#include "framework/stage/pictures/SheetAtlas.h"

namespace game {

void SheetAtlas::Load(Scope& scope, Callback<bool> onLoadComplete) {
    loaded_.Keep(scope, std::move(onLoadComplete));
    if (atlas_) return loaded_.Tell(true);
    const BitmapPtr picture = Picture();
    if (!picture) return loaded_.Tell(false);
    Texture::load(uploading_.anew(), picture, [this](const TexturePtr& texture, const std::string&) {
        runGuarded([&] { Cut(texture); });
        // Judged by the atlas and not by the texture, so one that Atlas() made during the upload
        // counts too.
        loaded_.Tell(atlas_ != nullptr);
    });
}

AtlasPtr SheetAtlas::Atlas() {
    const BitmapPtr picture = Picture();
    if (!atlas_ && picture) runGuarded([&] { Cut(Texture::from(picture)); });
    return atlas_;
}

BitmapPtr SheetAtlas::Picture() const {
    const BitmapPtr picture = picture_->bitmapData();
    if (picture && isPersistent_) picture->stayAwake();
    return picture;
}

void SheetAtlas::Cut(const TexturePtr& texture) {
    if (!atlas_ && texture && picture_->bitmapData() && list_->xml()) {
        atlas_ = std::make_shared<engine::Atlas>(texture, list_->xml());
    } else if (texture) {
        // A texture that is not needed or can't be cut has no other owner here, so it is released.
        texture->release();
    }
}

void SheetAtlas::Release() {
    // An upload that ended after this would find no atlas and make a new one.
    uploading_.end();
    if (atlas_) atlas_->release();
    atlas_ = nullptr;
    loaded_.TellLater(false);
}

}  // namespace game
