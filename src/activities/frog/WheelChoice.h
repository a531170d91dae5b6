#pragma once

#include "activities/frog/Supplies.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/stage/skeletons/SkeletonSprite.h"
#include "framework/stage/strips/CardsGrid.h"

namespace game::frog {

/// The wheels to choose from, in a strip above the frog, who croaks until one is chosen: by a tap on it, or
/// on the frog for the one in view.
class WheelChoice {
public:
    WheelChoice(const Supplies& supplies, Clock& clock, const SkeletonSpritePtr& frog,
                std::function<void(int wheel)> onChosen);
    ~WheelChoice() { strip_->dispose(); }

    void Open(Container& layer);                 // on top of what is there
    void Hide() { strip_->removeFromParent(); }  // until then a chosen one stays in sight

private:
    void Choose(int wheel);
    void PlayFrogVoiceSound();

    const Supplies& supplies_;
    Clock& clock_;
    const std::function<void(int wheel)> onChosen_;
    std::shared_ptr<CardsGrid> strip_;
    bool isOpen_ = false;
    HeldSound frogVoice_;
    Scope life_{nullptr}, croaking_{&life_};
};

}  // namespace game::frog
