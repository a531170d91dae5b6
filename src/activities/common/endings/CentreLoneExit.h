#pragma once

#include <string>

#include "activities/common/Placing.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

/// Without videos a result dialog hides "add_life", and after the last level "next": "exit" beside it then
/// has the row to itself.
inline void CentreLoneExit(const AssetsPositionerInfo& layout, const std::string& neighbour = "add_life") {
    const DisplayPtr exit = layout.GetObjectAtPosition("exit");
    const DisplayPtr other = layout.GetObjectAtPosition(neighbour);
    if (exit && other && !other->visible()) CentreOn(*exit, {StageWidth() / 2, exit->bounds().centre().y});
}

}  // namespace game
