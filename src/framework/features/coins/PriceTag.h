#pragma once

#include "framework/Common.h"

namespace game {

/// Where a tag hangs on its item. A price list has its own say where the first two are left as they are.
struct TagPlace {
    double widthScale = 0.75;  // of the item's width
    double startingY = 0;      // of the item's height, for the tag's middle; 0: bottom on bottom
    double minWidth = -1, maxHeight = -1;
};

// Sized and placed for that item, in its own units.
DisplayPtr MakePriceTag(const Atlas& atlas, unsigned price, const DisplayObject& item, const TagPlace& place);
DisplayPtr MakeVideoTag(const Atlas& atlas, const DisplayObject& item, const TagPlace& place);

}  // namespace game
