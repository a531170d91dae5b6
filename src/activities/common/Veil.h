#pragma once

#include "activities/common/Placing.h"

namespace game {

/// One colour over all of the stage. It catches the touches, however clear it is.
inline DisplayPtr Veil(unsigned colour, double alpha) {
    const auto veil = std::make_shared<Quad>(StageWidth(), StageHeight(), colour);
    veil->setAlpha(alpha);
    return veil;
}

}  // namespace game
