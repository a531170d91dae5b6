#pragma once

#include "framework/Common.h"

namespace game {

/// For a picture that is shown much smaller than it was baked.
inline ImagePtr Smoothed(ImagePtr image) {
    image->setSmoothing(Smoothing::trilinear);
    return image;
}

}  // namespace game
