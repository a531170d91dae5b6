#include "framework/screens/selection/CardParts.h"

namespace game {

CardsGrid::Layout ReadGridLayout(const Xml& grid) {
    return {.grid_height = grid.number("height"),
            .starting_y = grid.number("starting_y"),
            .num_rows = grid.whole("num_rows"),
            .num_cols = grid.whole("num_cols"),
            .margin_percent = grid.number("margin_percent"),
            .slideTime = grid.number("slide_time"),
            .xPartialItemMargin =
                grid.number(grid.has("partial_item_precent") ? "partial_item_precent" : "margin_percent")};
}

void AddInnerPicture(Container& card, Point room, AtlasItemInfo& picture, const TexturePtr& texture) {
    if (!texture) return;
    AssetDimensions& dim = picture.dim;
    if (dim.width == 0 || dim.height == 0) {
        const double scale = 0.9 * std::min(room.x / texture->width(), room.y / texture->height());
        dim.width = texture->width() * scale;
        dim.height = texture->height() * scale;
    }
    picture.AssignTexture(texture);
    picture.image()->name = picture.name;
    picture.image()->setPlace((room.x - dim.width) / 2, (room.y - dim.height) / 2);
    card.addChild(picture.image());
}

void ShowGrid(const std::shared_ptr<CardsGrid>& grid, const DisplayPtr& plate) {
    Stage& stage = Loop::current().stage();
    if (plate) {  // the grid shows it
        plate->name = "bg";
        plate->setVisible(false);
        stage.addChild(plate);
    }
    stage.addChild(grid);
}

}  // namespace game
