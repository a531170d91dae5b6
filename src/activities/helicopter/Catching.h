#pragma once

#include "framework/Common.h"

/// What falls into the basket, and where it then lies. Of the basket's place only the x counts: the catch
/// line is measured from the stage's bottom edge, also when a banner lifts the basket.
namespace game::helicopter {

bool CatchesGift(const Rect& basket, const Rect& gift, double stageHeight);
bool CatchesBomb(const Rect& basket, const Rect& bomb, double stageHeight);

/// Within the basket, for the first gift (0) to the sixth.
Point SlotInBasket(int slot, const Rect& basket, double giftWidth);

}  // namespace game::helicopter
