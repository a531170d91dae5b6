#pragma once

#include "framework/coins/CoinsCounter.h"

/// The upper corners of every game: the way back and the coins are where all other screens have them.
namespace game {

void PlaceBackButton(DisplayObject& button);  // a square picture of any size
void PlaceCoinsCounter(CoinsCounter& counter);

}  // namespace game
