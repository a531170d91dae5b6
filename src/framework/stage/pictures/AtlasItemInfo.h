#pragma once

#include <string>

#include "framework/base/assets/AssetDimensions.h"

namespace game {

/// One named picture of a sheet, with its rectangle on the stage and the image made of it.
class AtlasItemInfo {
public:
    /// From an element (`name`, `spritesheet_id` and the dimensions), by the stage's own scales or, when it
    /// is above 0, by the given one. A given name or rectangle comes before the element's.
    explicit AtlasItemInfo(const Xml& xml = {}, const std::string& name = "", double scale = -1,
                           const AssetDimensions* dim = nullptr, const std::string& atlasName = "");

    std::string name;
    std::string atlasId;  // "": none
    AssetDimensions dim;

    void AssignTexture(const TexturePtr& texture, bool disposeOldImage = true);
    void AssignImage(const ImagePtr& image, bool disposeOldImage = true);
    const ImagePtr& image() const { return image_; }
    void Dispose();

private:
    ImagePtr image_;
};

}  // namespace game
