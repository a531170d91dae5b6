#pragma once

#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/strips/CardsGrid.h"

// What all screens of cards do alike.
namespace game {

CardsGrid::Layout ReadGridLayout(const Xml& grid);

/// In the middle of the card's room. A picture without a size is fitted in, and keeps that size.
void AddInnerPicture(Container& card, Point room, AtlasItemInfo& picture, const TexturePtr& texture);

/// On top of the stage, with the plate behind it, if there is one.
void ShowGrid(const std::shared_ptr<CardsGrid>& grid, const DisplayPtr& plate);

}  // namespace game
