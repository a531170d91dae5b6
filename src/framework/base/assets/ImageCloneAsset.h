#pragma once

#include "framework/base/assets/IAsset.h"

namespace game {

/// A second use of a picture or sound: an image of its own, all else is the source's.
class ImageCloneAsset : public IAsset {
public:
    explicit ImageCloneAsset(AssetPtr source) : source_(std::move(source)) {}

    /// While the source is loading nothing happens and nobody is called: wait for the source.
    void Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) override;
    void Dimensions(const AssetDimensions* dim) override;
    void Unload() override { UnloadImage(); }
    void UnloadImage() override;
    std::string LanguageBasePath(const std::string& languageBasePath) const override {
        return source_->LanguageBasePath(languageBasePath);
    }

    bool isLoaded() const override { return source_->isLoaded(); }
    bool isLoadingInProgress() const override { return source_->isLoadingInProgress(); }
    bool isLoadFailed() const override { return false; }
    std::string TakeFailure() override { return source_->TakeFailure(); }
    bool isLanguageSpecific() const override { return source_->isLanguageSpecific(); }

    ImagePtr image() override;
    TexturePtr texture() override { return image_ ? image_->texture() : source_->texture(); }
    BitmapPtr bitmapData() const override { return source_->bitmapData(); }
    SoundPtr sound() const override { return source_->sound(); }
    Xml xml() const override { return source_->xml(); }

private:
    AssetPtr source_;
    ImagePtr image_;
};

}  // namespace game
