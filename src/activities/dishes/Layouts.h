#pragma once

#include "framework/Common.h"

/// The built-in layouts. They fit the drawings in content/art/dishes.
namespace game::dishes {

Xml OptionsLayout();
Xml MachineLayout();

/// The foam on a dish. There are 11, and a twelfth dish begins them anew. "obj_0" is the topmost bubble: the
/// layer is lined up by it.
Xml SoapLayout(unsigned dishNumber);

}  // namespace game::dishes
