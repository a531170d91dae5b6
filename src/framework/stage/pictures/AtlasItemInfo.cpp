/*
 * Holds the name, sheet id and rectangle of one picture, and fits that rectangle to whatever image
 * is assigned. AssignTexture wraps the texture in a new Image and goes on through AssignImage,
 * which replaces the old image.
 */
#include "framework/stage/pictures/AtlasItemInfo.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

AtlasItemInfo::AtlasItemInfo(const Xml& xml, const std::string& name_, double scale,
                             const AssetDimensions* dim_, const std::string& atlasName)
    : name(name_.empty() ? xml.attribute("name") : name_),
      atlasId(xml ? xml.attribute("spritesheet_id") : atlasName) {
    if (xml) {
        const GlobalGameInfo& info = GlobalGameInfo::Instance();
        dim.InitFromXml(xml, scale > 0 ? scale : info.scaleX(), scale > 0 ? scale : info.scaleY(),
                        info.stage());
    }
    // Comes after the element's dimensions, so that the given rectangle has the last word.
    if (dim_) dim.InitFromObject(*dim_);
}

void AtlasItemInfo::AssignTexture(const TexturePtr& texture, bool disposeOldImage) {
    const auto image = std::make_shared<Image>(texture);
    image->setSmoothing(Smoothing::trilinear);
    AssignImage(image, disposeOldImage);
}

void AtlasItemInfo::AssignImage(const ImagePtr& image, bool disposeOldImage) {
    // Without this return, assigning the same image again would destroy it in Dispose and then
    // keep it.
    if (image == image_) return;
    if (disposeOldImage) Dispose();
    image_ = image;
    if (image_) dim.InitDisplayObjectDims(*image_);
}

void AtlasItemInfo::Dispose() {
    Utils::Destroy(image_, true);
    image_ = nullptr;
}

}  // namespace game
