/*
 * Plays one of two particle effects, both fetched at construction, at a given display object and
 * returns the animator that was started.
 */
#include "activities/laundry/WashMachineParticles.h"

#include "activities/common/Placing.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::laundry {

namespace {

constexpr double SIZE = 1.5;

}  // namespace

WashMachineParticles::WashMachineParticles(Needs& needs)
    : steam_(needs.Particles("activities/washer/steam_particle/steam_particle")),
      sparkles_(needs.Particles("activities/washer/sparkles_particle/sparkles_particle")) {}

ParticleAnimator* WashMachineParticles::AnimateParticle(Clock& clock, const DisplayPtr& obj, double duration,
                                                        Type type) const {
    if (!obj || !obj->parent()) return nullptr;
    ParticleAnimator& effect = type == Type::steam ? steam_ : sparkles_;
    effect.Animate(clock, obj, duration);
    // Done after Animate; being untouchable, the particles let taps through to what lies beneath
    // them.
    Scaled(effect.ParticleSystem(), SIZE)->touchable = false;
    return &effect;
}

}  // namespace game::laundry
