#pragma once

#include <array>
#include <functional>

#include "activities/nail_studio/Finger.h"
#include "framework/stage/needs/Needed.h"

namespace game::nail_studio {

/// The whole hand with its five nails as they are now, and rings on those that still need work.
class HandSprite : public Container {
public:
    HandSprite(NeededSheet nailsAtlas, const TexturePtr& handTexture);

    void UpdateHand(const TexturePtr& handTexture) { hand_->setTexture(handTexture); }
    void UpdateNails(const Fingers& fingers);  // without hints
    void AddHints(Clock& clock, const Fingers& fingers);

    NailType HintShowPhase = NailType::BROKEN;            // the nails that are hinted at, unless decorated
    std::function<void(unsigned nail)> NailClickHandler;  // from 1

    const Image& Hand() const { return *hand_; }
    std::string_view className() const override { return "HandSprite"; }

private:
    DisplayPtr MakeNail(const Finger& finger, const Rect& box) const;
    void ClearHints();

    const NeededSheet nailsAtlas_;
    const ImagePtr hand_;
    std::array<DisplayPtr, 5> nails_;
    std::vector<DisplayPtr> hints_;
    Scope hinting_{&life()};
};

}  // namespace game::nail_studio
