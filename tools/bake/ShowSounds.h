#pragma once
#include "Sound.h"
#include "Surface.h"

namespace bake {

/// A page to judge sounds by without hearing them: their waves, what they are made of from low to high, and
/// how loud each voice is beside the others.
Surface showSounds(const std::vector<Sound>& sounds);

}  // namespace bake
