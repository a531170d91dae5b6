#pragma once

#include "activities/common/Placing.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

/// What stands there reaches from one edge of the stage to the other, however wide that is.
inline void SpanStage(const AssetsPositionerInfo& layout, const std::string& name) {
    const AssetsPositionerInfo::Position position = layout.GetAssetPosition(name);
    if (position) position->dim.Init(0, position->dim.y, StageWidth(), position->dim.height);
}

}  // namespace game
