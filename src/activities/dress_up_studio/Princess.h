#pragma once

#include <map>
#include <string>

#include "activities/dress_up_studio/Wardrobe.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/needs/Needed.h"

namespace game::dress_up_studio {

/// The figure in her layers: herself, the two basic dresses, and what a wardrobe says that she wears.
/// She stands at the stage's origin: her places are those of the stage.
class Princess : public Container {
public:
    /// The layout has been moved to where she stands. The sheet has the basic dresses.
    Princess(const AssetsPositionerInfo& layout, const TexturePtr& figure, const NeededSheet& basics);

    /// Takes off what is no longer worn, and puts that item on anew. Answers its image, if it has a position.
    ImagePtr Dress(const Wardrobe& wardrobe, const std::string& item = "",
                   const TexturePtr& picture = nullptr);

    AssetPositionInfo& At(const std::string& position) const;  // an error when the layout has none

    /// Puts an item's image where it would be dropped, unstretched.
    void FitForDrop(const std::string& item, Image& image) const;

    std::string_view className() const override { return "Princess"; }

private:
    ImagePtr AddLayer(const std::string& position, const TexturePtr& picture, unsigned index = NONE);

    const AssetsPositionerInfo& layout_;
    std::map<std::string, ImagePtr> layers_;  // by position
};

}  // namespace game::dress_up_studio
