#pragma once

#include "activities/jumper/character/Jumper.h"

namespace game::jumper {

/// The character of the endless mode, with what it picks up on its way.
class JumpyJumper : public Jumper {
public:
    JumpyJumper(JumperGameInfo& info, InfiniteTiles& tilesManager);

    void AttachRocket();
    void StartTurningJetpackOff();  // once for each rocket
    double GetJetpackFireHeight() const { return fire_->height(); }
    void AnimateSpringJump();  // a burst below it, until it falls
    void AttachBubbleShield();

    void SpikeTouched();  // it is pale for a while, and protected
    bool IsProtected() const { return IsPaused() || bubble_->parent() || blinking_.busy(); }

protected:
    double Opacity() const override;
    void FallBegins() override;

private:
    void AttachBehind(const ClipPtr& clip, Scope& scope, double below);

    const ClipPtr fire_, burst_;
    const ImagePtr bubble_;
    Scope burning_{&life()}, turningOff_{&life()}, bursting_{&life()}, shielded_{&life()}, blinking_{&life()};
};

}  // namespace game::jumper
