#pragma once

#include <memory>

#include "engine/display/RenderTexture.h"
#include "framework/Common.h"

namespace game {

/// A picture of the object that is so many pixels high: what is only ever shown small need not be kept large.
TexturePtr Miniature(DisplayObject& object, double height);
/// The same, ready at once: it isn't read back, and goes with the graphics context.
std::unique_ptr<RenderTexture> DrawnMiniature(DisplayObject& object, double height);

}  // namespace game
