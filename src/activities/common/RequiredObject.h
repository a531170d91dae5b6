#pragma once

#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

/// What stands at a place that a game can't do without: when nothing does, an error names both.
inline DisplayPtr RequiredObject(const AssetsPositionerInfo& layout, const std::string& name) {
    if (DisplayPtr object = layout.GetObjectAtPosition(name)) return object;
    throw Error("<" + layout.xml().name() + "> shows no \"" + name + "\"");
}

}  // namespace game
