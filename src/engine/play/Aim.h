#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/Stage.h"

namespace engine {

/// All objects of that name on the stage and over it, the topmost first.
std::vector<DisplayPtr> objectsNamed(Stage& stage, std::string_view name);

/// A place on the screen where a finger touches the object or something in it; none: it can't be touched.
std::optional<Point> placeToTap(Stage& stage, const DisplayObject& object);
std::string whyNotTapped(Stage& stage, const DisplayObject& object);

/// Its class and its name, for people.
std::string called(const DisplayObject& object);

}  // namespace engine
