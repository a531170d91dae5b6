#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/Stage.h"

namespace tools {

/// All objects of that name on the stage and over it, the topmost first.
std::vector<engine::DisplayPtr> objectsNamed(engine::Stage& stage, std::string_view name);

/// A place on the screen where a finger touches the object or something in it; none: it can't be touched.
std::optional<engine::Point> placeToTap(engine::Stage& stage, const engine::DisplayObject& object);
std::string whyNotTapped(engine::Stage& stage, const engine::DisplayObject& object);

/// Its class and its name, for people.
std::string called(const engine::DisplayObject& object);

}  // namespace tools
