#pragma once

#include <vector>

#include "framework/Common.h"

namespace game::cake {

/// Puts a clip in a still picture's place, with its name and size, and disposes the picture. The clip runs
/// through the frames and back, `frequency` times a second, for as long as the scope lasts.
ClipPtr ReplaceObjectWithAnimation(Clock& clock, Scope& scope, Image& still, std::vector<TexturePtr> frames,
                                   double frequency = 1);

}  // namespace game::cake
