/*
 * Takes a picture file through up to three stages: decoded picture, texture, image. Load reads the
 * file unless the picture is still there, then the constructor's flags decide how far to go;
 * LoadImage adds the later stages afterwards. The stages are chained by callbacks, and End closes
 * the load. UnloadImage drops texture and image but keeps the picture, Unload drops all three.
 */
#include "framework/base/assets/BitmapImageAsset.h"

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/services/FirebaseWrapper.h"

namespace game {

BitmapImageAsset::BitmapImageAsset(std::string file, bool isLanguageSpecific, bool external, bool loadTexture,
                                   bool loadImage)
    : FileAsset(std::move(file), isLanguageSpecific, "assets/en"),
      folder_(external ? Folder::storage : Folder::application),
      loadTexture_(loadTexture),
      loadImage_(loadImage) {
    // An image is built on the texture, so it can't be wanted without one.
    if (loadImage && !loadTexture) throw Error("Illegal configuration");
}

void BitmapImageAsset::Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) {
    if (image_) throw Error("Expected to call Unload/UnloadImage first!! " + file_);
    if (isLoadingInProgress() || readFailed_) throw Error("unexpeceted flow!!! " + file_);
    Begin(scope, std::move(onLoadComplete));
    basePath_ = basePath;
    reads_ = 0;
    if (picture_) {
        MakeWhatIsWanted();
    } else {
        Read();
    }
}

void BitmapImageAsset::Read() {
    // After three reads it gives up as both loaded and failed, so isLoaded alone doesn't prove
    // that there is an image.
    if (reads_ == MAX_READS) return End(true, true);
    ++reads_;
    picture_ = nullptr;
    Loop::current().files().picture(load_, folder_, basePath_ + "/" + file_, [this](BitmapPtr picture) {
        picture_ = std::move(picture);
        readFailed_ = !picture_;
        if (picture_) {
            MakeWhatIsWanted();
        } else {
            Read();
        }
    });
}

void BitmapImageAsset::MakeWhatIsWanted() {
    if (!loadTexture_) return End(true, false);
    if (loadImage_) return MakeImage();
    MakeTexture([this] { End(true, !texture_); });
}

void BitmapImageAsset::LoadImage(Scope& scope, std::function<void()> onImageLoadComplete) {
    if (isLoadingInProgress()) throw Error("unexpeceted flow!!! " + file_ + " is loading");
    Begin(scope, std::move(onImageLoadComplete));
    if (image_) return End(true, false);
    // Counts as loaded only when reading had failed for good; a picture that was never read is
    // just failed.
    if (!picture_) return End(readFailed_, true);
    MakeImage();
}

void BitmapImageAsset::MakeImage() {
    MakeTexture([this] {
        // This counts against the same three reads, as only Load sets reads_ back to 0. An asset
        // that wants just the texture doesn't retry here, but fails at once.
        if (!texture_) return Read();  // all of it again
        image_ = std::make_shared<Image>(texture_);
        image_->setSmoothing(Smoothing::trilinear);
        End(true, false);
    });
}

void BitmapImageAsset::MakeTexture(std::function<void()> then) {
    if (texture_) return then();
    try {
        Texture::load(load_, picture_, [this, then](TexturePtr texture, const std::string&) {
            texture_ = std::move(texture);
            then();
        });
    } catch (const std::exception& problem) {
        runGuarded([&] { FirebaseWrapper::LogError("LoadTexture", "ImagePath: " + file_, problem.what()); });
        // Runs without a texture here, so what is passed in has to check texture_.
        then();
    }
}

void BitmapImageAsset::Dimensions(const AssetDimensions* dim) {
    if (!image_) throw Error("The image is not loaded. asset path:" + file_);
    if (dim) dim->InitDisplayObjectDims(*image_);
}

void BitmapImageAsset::Unload() {
    picture_ = nullptr;
    UnloadImage();
}

void BitmapImageAsset::UnloadImage() {
    if (image_) image_->dispose();
    if (texture_) texture_->release();
    image_ = nullptr;
    texture_ = nullptr;
    // Otherwise the next Load would throw.
    readFailed_ = false;
    Reset();
}

}  // namespace game
