#pragma once

#include "framework/Common.h"

namespace game {

/// A picture of the object that is so many pixels high: what is only ever shown small need not be kept large.
TexturePtr Miniature(DisplayObject& object, double height);

}  // namespace game
