#pragma once

#include <deque>

#include "activities/whack_levels/Supplies.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::whack_levels {

/// What shows for a moment above the play area: the hammer, scores, flashes, sparks.
class Effects {
public:
    static constexpr double HAMMER_MOVE_DELAY = 0.18;  // one stroke

    /// Sparks move on `mainJuggler`, the rest on `juggler`.
    Effects(const Supplies& supplies, Container& playArea, Clock& juggler, Clock& mainJuggler);

    const ContainerPtr& layer() const { return layer_; }  // takes no touches

    void AnimateHammer(Point target);
    void HideHammer() { hammer_->setAlpha(0); }
    void ShowHitScore(int score, const Rect& animal);
    void Flash(unsigned colour, double strength, double seconds);  // all of the play area
    void ShowExtraTime(Scope& scope, std::function<void()> onGone);
    void AnimateCoin(const DisplayPtr& object);
    void AnimateSuccess(const DisplayPtr& object, double duration);
    void Clear();

private:
    void Burst(ParticleAnimator& particles, const DisplayPtr& object, double duration);

    const Supplies& supplies_;
    Container& playArea_;
    Clock &juggler_, &mainJuggler_;
    const ContainerPtr layer_ = std::make_shared<Container>();
    const ImagePtr hammer_;
    std::deque<std::unique_ptr<ParticleAnimator>> coinBursts_;
    Scope showing_{nullptr}, swing_{&showing_}, flash_{&showing_};
};

}  // namespace game::whack_levels
