#pragma once

#include <string>

#include "engine/data/Geometry.h"
#include "engine/data/Xml.h"

namespace game {

/// For a layout that code writes: gives the new `object` element, which takes further attributes.
engine::Xml AddPosition(const engine::Xml& layout, const std::string& name, const engine::Rect& place);

}  // namespace game
