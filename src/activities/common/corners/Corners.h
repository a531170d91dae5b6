#pragma once

#include "framework/assets/AssetDimensions.h"
#include "framework/coins/CoinsCounter.h"

/// The upper corners of every game: the way back and the coins are where all other screens have them.
namespace game {

AssetDimensions BackButtonPlace();            // in stage pixels
void PlaceBackButton(DisplayObject& button);  // a square picture of any size
void PlaceCoinsCounter(CoinsCounter& counter);

}  // namespace game
