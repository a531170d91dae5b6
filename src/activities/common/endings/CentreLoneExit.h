#pragma once

#include "activities/common/Placing.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

/// Without videos a result dialog hides "add_life": "exit" beside it then has the row to itself.
inline void CentreLoneExit(const AssetsPositionerInfo& layout) {
    const DisplayPtr exit = layout.GetObjectAtPosition("exit");
    const DisplayPtr other = layout.GetObjectAtPosition("add_life");
    if (exit && other && !other->visible()) CentreOn(*exit, {StageWidth() / 2, exit->bounds().centre().y});
}

}  // namespace game
