#pragma once

#include <array>
#include <functional>

#include "activities/nail_studio/Finger.h"
#include "engine/display/RenderTexture.h"
#include "framework/stage/needs/Needed.h"

namespace game::nail_studio {

/// The whole hand with its five nails as they are now, and rings on those that still need work.
class HandSprite : public Container {
public:
    HandSprite(NeededSheet nailsAtlas, const TexturePtr& handTexture, const Fingers& fingers);

    void UpdateHand(const TexturePtr& handTexture) { hand_->setTexture(handTexture); }
    void UpdateNails();  // without hints
    void AddHints(Clock& clock);

    NailType HintShowPhase = NailType::BROKEN;            // the nails that are hinted at, unless decorated
    std::function<void(unsigned nail)> NailClickHandler;  // from 1

    const Image& Hand() const { return *hand_; }
    std::string_view className() const override { return "HandSprite"; }

private:
    void DrawNail(unsigned i);
    void ClearHints();

    const NeededSheet nailsAtlas_;
    const Fingers& fingers_;
    const ImagePtr hand_;
    std::array<std::unique_ptr<RenderTexture>, 5> pictures_;
    std::array<ImagePtr, 5> nails_;
    std::vector<DisplayPtr> hints_;
    Scope hinting_{&life()};
};

}  // namespace game::nail_studio
