#pragma once

#include "framework/Common.h"

/// The kitchen's layouts, each for the stage as it is held. One in the game's element comes first.
namespace game::pizza {

Xml BackgroundLayout(const Xml& entry);
Xml DoughLayout();
Xml ToolsLayout();
Xml PlatesLayout(const Xml& entry);
Xml OvenLayout(const Xml& entry);
Xml GardenLayout(const Xml& entry);

}  // namespace game::pizza
