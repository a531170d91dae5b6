#pragma once

#include <functional>

#include "framework/stage/needs/Needed.h"

namespace game {

/// Comes up from the stage's lower edge, flashes, and goes down again: half a second each. From the flash on
/// nothing in his parent takes touches until he is gone. The picture itself is his studio's business. The
/// drawings are in content/art/studios.
struct Photographer {
    TexturePtr figure;  // in design units
    TexturePtr flash;   // stretched over the stage
    NeededSound shutter;

    void Appear(Clock& clock, Scope& scope, const ContainerPtr& parent,
                std::function<void()> onFlash = nullptr, std::function<void()> onGone = nullptr) const;
};

}  // namespace game
