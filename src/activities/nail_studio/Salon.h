#pragma once

#include <functional>
#include <memory>

#include "activities/nail_studio/HandSprite.h"
#include "activities/nail_studio/Kit.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::nail_studio {

/// The studio's own screen: the hand rises from the bar, then the buttons come, and a pointer shows what is
/// next.
class Salon {
public:
    enum class Phase { filing, colouring, photoReady, photo };

    struct Handlers {
        std::function<void()> onBack, onGallery, onBackground, onCamera;
        std::function<void(unsigned nail)> onEdit;
        std::function<bool()> hasPhotos;
    };
    Salon(const Kit& kit, Clock& clock, const Fingers& fingers, Handlers handlers);
    ~Salon();

    const ContainerPtr& screen() const { return screen_; }  // its owner shows it, and takes it off
    const CoinsCounterPtr& counter() const { return counter_; }
    unsigned handColorIndex() const { return handColorIndex_; }
    Rect photoSquare() const;
    Container& buttons() { return *buttons_; }  // with the coins

    Phase phase() const { return phase_; }
    void Enter(Phase phase);
    void NailsChanged();
    void UpdateGalleryButton();

private:
    void AddControls();
    ImagePtr AddButton(const char* picture, double height, std::function<void()> onTap);
    void NextHandColour();
    void StartHints();
    void StopHints();

    const Kit& kit_;
    Clock& clock_;
    const Handlers handlers_;

    const ContainerPtr screen_ = std::make_shared<Container>(), buttons_ = std::make_shared<Container>();
    const std::shared_ptr<HandSprite> hand_;
    const ImagePtr bar_;
    CoinsCounterPtr counter_;
    ImagePtr gallery_, camera_, handColour_, background_, nailButton_, brushButton_;
    HintManager pointer_, sidePointer_;

    Phase phase_ = Phase::filing;
    std::vector<unsigned> handColours_;  // to choose from
    unsigned handColorIndex_ = 1;
    Scope life_{nullptr}, pendingHint_{&life_};
};

}  // namespace game::nail_studio
