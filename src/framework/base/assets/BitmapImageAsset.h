#pragma once

#include "framework/base/assets/FileAsset.h"

namespace game {

/// A picture: decoded, with a texture and an image of it if they are wanted.
class BitmapImageAsset : public FileAsset {
public:
    BitmapImageAsset(std::string file, bool isLanguageSpecific, bool external = false,
                     bool loadTexture = true, bool loadImage = true);

    void Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) override;
    /// Makes texture and image of a picture that was read without them.
    void LoadImage(Scope& scope, std::function<void()> onImageLoadComplete = nullptr);
    void Dimensions(const AssetDimensions* dim) override;
    void Unload() override;
    void UnloadImage() override;  // the next `Load` reads no file

    ImagePtr image() override { return image_; }
    TexturePtr texture() override { return texture_; }
    BitmapPtr bitmapData() const override { return picture_; }
    void MarkMultipleCopiesCreated() override { shared_ = true; }
    bool AreMultipleCopiesCreated() const override { return shared_; }

private:
    void Read();
    void MakeWhatIsWanted();
    void MakeTexture(std::function<void()> then);  // then there is one, or none
    void MakeImage();

    const Folder folder_;
    const bool loadTexture_, loadImage_;
    std::string basePath_;
    int reads_ = 0;
    bool readFailed_ = false;
    BitmapPtr picture_;
    TexturePtr texture_;
    ImagePtr image_;
    bool shared_ = false;
};

}  // namespace game
