#pragma once

#include <string>

#include "framework/Common.h"

/// The timed race brings its own layouts: an app only gives it a folder of pictures.
namespace game::timed {

Xml RoadLayout(const std::string& folder);
Xml ControlsLayout();
Xml ShopLayout(const std::string& folder);

}  // namespace game::timed
