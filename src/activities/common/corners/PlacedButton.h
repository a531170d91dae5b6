#pragma once

#include "framework/stage/needs/Needed.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

/// A button that an element describes by the `name` of its picture and its box. A tap clicks, then is told.
void ShowPlacedButton(Scope& scope, Container& layer, const NeededSheet& sheet, const AtlasItemInfo& item,
                      std::function<void()> onTap);

/// One that its game needs, as nobody could leave without it: an error says what the element lacks.
AtlasItemInfo RequiredButton(const Xml& game, std::string_view element);

}  // namespace game
