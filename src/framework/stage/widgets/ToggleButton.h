#pragma once

#include "framework/Common.h"

namespace game {

/// Shows one of two pictures: off or on.
class ToggleButton : public Clip {
public:
    ToggleButton(const TexturePtr& texture_off, const TexturePtr& texture_on)
        : Clip({texture_off, texture_on}, 1) {
        setLoop(false);
    }

    void Toggle() { SetSelected(!isSelected()); }
    bool isSelected() const { return currentFrame() == 1; }
    void SetSelected(bool selected) { setCurrentFrame(selected ? 1 : 0); }
};

}  // namespace game
