#include "activities/dress_up_studio/Princess.h"

namespace game::dress_up_studio {

Princess::Princess(const AssetsPositionerInfo& layout, const TexturePtr& figure, const NeededSheet& basics)
    : layout_(layout) {
    name = "princess";
    touchable = false;
    AddLayer(Wardrobe::BODY, figure);
    AddLayer(Wardrobe::BASIC_UP, basics.texture("basic_dress_up"));
    AddLayer(Wardrobe::BASIC_DOWN, basics.texture("basic_dress_down"));
}

ImagePtr Princess::Dress(const Wardrobe& wardrobe, const std::string& item, const TexturePtr& picture) {
    for (const char* basic : {Wardrobe::BASIC_UP, Wardrobe::BASIC_DOWN})
        layers_.at(basic)->setAlpha(wardrobe.ShowsBasic(basic) ? 1 : 0);

    // All that goes, goes first: an index counts the layers that stay.
    for (const Wardrobe::Position& position : wardrobe.positions())
        if (position.item.empty() || position.item == item)
            if (const auto gone = layers_.extract(position.name)) gone.mapped()->dispose();

    ImagePtr newest;
    for (const Wardrobe::Position& position : wardrobe.positions())
        if (picture && position.item == item) newest = AddLayer(position.name, picture, position.index);
    return newest;
}

void Princess::FitForDrop(const std::string& item, Image& image) const {
    At(Wardrobe::FindPositionName(item)).Fit(image, {.fill = false});
}

AssetPositionInfo& Princess::At(const std::string& position) const {
    if (!layout_.HasPosition(position)) throw Error("body_positioner has no position \"" + position + "\"");
    return *layout_.GetAssetPosition(position);
}

ImagePtr Princess::AddLayer(const std::string& position, const TexturePtr& picture, unsigned index) {
    const auto image = std::make_shared<Image>(picture);
    image->name = position;
    At(position).Fit(*image);
    addChildAt(image, static_cast<int>(std::min<std::size_t>(index, children().size())));
    return layers_[position] = image;
}

}  // namespace game::dress_up_studio
