#pragma once

#include "framework/Common.h"

namespace game::laundry {

/// The child of that name of the game's element, or else the layout that is built in for it.
Xml LayoutOf(const Xml& entry, std::string_view child);

Xml ScrollerConfig();  // of the closet's strip

}  // namespace game::laundry
