/*
 * Looks a picture up by name across the added sheets, so callers needn't know which one holds it.
 */
#include "activities/pet_care/AssetManger.h"

#include "activities/common/Placing.h"

namespace game::pet_care {

TexturePtr AssetManger::FindTexture(const std::string& name) const {
    for (const auto& [id, sheet] : sheets_)
        if (sheet.has(name)) return sheet.texture(name);
    return nullptr;
}

ImagePtr AssetManger::getImage(const std::string& name) const {
    const TexturePtr texture = FindTexture(name);
    if (!texture) throw Error("No sheet of the pet has the picture " + name);
    const ImagePtr image = Scaled(std::make_shared<Image>(texture));
    image->name = name;
    return image;
}

std::vector<ImagePtr> AssetManger::getImages(const std::string& prefix) const {
    std::vector<ImagePtr> images;
    for (const auto& [id, sheet] : sheets_) {
        for (const std::string& name : sheet.atlas()->names(prefix)) images.push_back(getImage(name));
        // The first sheet with a match ends the search, so pictures that share a prefix must all
        // lie in one sheet. With no match the list comes back empty.
        if (!images.empty()) break;
    }
    return images;
}

}  // namespace game::pet_care
