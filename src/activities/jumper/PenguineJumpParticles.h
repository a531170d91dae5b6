#pragma once

#include "framework/stage/needs/Needs.h"

namespace game::jumper {

/// The five effects. Each plays beside the middle of an object, and moves there when it is played again.
class PenguineJumpParticles {
public:
    PenguineJumpParticles(Needs& needs, Clock& clock);  // a clock that goes on behind dialogs

    void AnimateJumpParticles(const DisplayPtr& obj, double seconds) const { Animate(jump_, obj, seconds); }
    void AnimateHeartParticles(const DisplayPtr& obj, double seconds) const { Animate(heart_, obj, seconds); }
    void AnimateFireworks1Particles(const DisplayPtr& obj, double seconds) const {
        Animate(fireworks1_, obj, seconds);
    }
    void AnimateFireworks2Particles(const DisplayPtr& obj, double seconds) const {
        Animate(fireworks2_, obj, seconds);
    }
    void AnimateSuceessParticles(const DisplayPtr& obj, double seconds) const {
        Animate(success_, obj, seconds);
    }

private:
    void Animate(ParticleAnimator& effect, const DisplayPtr& obj, double seconds) const;

    Clock& clock_;
    ParticleAnimator &jump_, &heart_, &fireworks1_, &fireworks2_, &success_;
};

}  // namespace game::jumper
