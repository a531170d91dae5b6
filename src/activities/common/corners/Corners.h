#pragma once

#include "framework/base/assets/AssetDimensions.h"
#include "framework/features/coins/CoinsCounter.h"

/// The upper corners of every game: the way back and the coins are where all other screens have them.
namespace game {

AssetDimensions BackButtonPlace();            // in stage pixels
void PlaceBackButton(DisplayObject& button);  // a square picture of any size
void PlaceCoinsCounter(CoinsCounter& counter);

}  // namespace game
