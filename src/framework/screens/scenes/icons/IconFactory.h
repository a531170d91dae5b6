#pragma once

#include <memory>

#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

/// The icon that an element of an icon bar names; an unknown name is an error.
std::unique_ptr<IconBaseControl> MakeIcon(const Xml& xml, Scene& scene);

}  // namespace game
