/*
 * Gives a further use of an asset its own Image over the source's texture, while loading is passed
 * on to the source. The image is made on the first request, and made again when the source's
 * texture has changed.
 */
#include "framework/base/assets/ImageCloneAsset.h"

#include "framework/base/assets/AssetDimensions.h"

namespace game {

void ImageCloneAsset::Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) {
    if (source_->isLoadingInProgress()) return;
    if (!source_->isLoaded()) return source_->Load(scope, basePath, std::move(onLoadComplete));
    if (onLoadComplete) onLoadComplete();
}

void ImageCloneAsset::Dimensions(const AssetDimensions* dim) {
    const ImagePtr shown = image();
    if (!shown) throw Error("unexpected flow!!!");
    if (dim) dim->InitDisplayObjectDims(*shown);
}

void ImageCloneAsset::UnloadImage() {
    // The texture belongs to the source and isn't released here.
    if (image_) image_->dispose();
    image_ = nullptr;
}

ImagePtr ImageCloneAsset::image() {
    const ImagePtr original = source_->image();
    if (!original) return nullptr;
    if (image_ && image_->texture() != original->texture()) UnloadImage();  // the source was loaded anew
    if (!image_) {
        image_ = std::make_shared<Image>(original->texture());
        image_->setSmoothing(Smoothing::trilinear);
    }
    return image_;
}

}  // namespace game
