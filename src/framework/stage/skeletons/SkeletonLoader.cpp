#include "framework/stage/skeletons/SkeletonLoader.h"

namespace game {

SkeletonLoader::SkeletonLoader(const Xml& xml)
    : id_(xml.attribute("id")), path_(xml.attribute("path")), files_(SkeletonFiles::Present(path_)) {}

void SkeletonLoader::Load(Scope& scope, std::function<void()> onLoadComplete) {
    if (!files_) files_ = SkeletonFiles::Of(path_);
    files_->Load(scope, std::move(onLoadComplete));
}

void SkeletonLoader::Require() {
    RequireFiles(files_->files());
    if (!files_->data()) throw Error("Missing or damaged: " + path_ + "_ske.json");
    if (!sharedAtlas_ && !files_->pictures()) throw Error("Missing or damaged: " + path_ + "_tex.json");
}

void SkeletonLoader::Unload() {
    filling_.end();
    last_ = nullptr;
    files_ = nullptr;
}

SkeletonSpritePtr SkeletonLoader::Animation(bool createNew) {
    if (!createNew && last_ && last_->childCount() > 0) return last_;
    last_ = std::make_shared<SkeletonSprite>(id_);
    if (!files_) files_ = SkeletonFiles::Of(path_);
    if (!Fill(*last_)) {
        files_->Load(filling_, [this, late = std::weak_ptr(last_)] {
            if (const SkeletonSpritePtr figure = late.lock()) Fill(*figure);
        });
    }
    return last_;
}

bool SkeletonLoader::Fill(SkeletonSprite& figure) {
    const SkeletonDataPtr data = files_->data();
    const AtlasPtr pictures = sharedAtlas_ ? sharedAtlas_ : files_->pictures();
    if (!data || !pictures) return false;
    figure.fill(data, pictures);
    return true;
}

}  // namespace game
