/*
 * Plays one of five particle effects at a display object, on a clock they share, and sizes it to
 * the current design scale.
 */
#include "activities/jumper/PenguineJumpParticles.h"

#include "activities/common/Placing.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::jumper {

namespace {

constexpr double EFFECT_SCALE = 1.2;

}  // namespace

PenguineJumpParticles::PenguineJumpParticles(Needs& needs, Clock& clock)
    : clock_(clock),
      jump_(needs.Particles("activities/penguine_jump/jump_particle")),
      heart_(needs.Particles("activities/penguine_jump/heart_particle")),
      fireworks1_(needs.Particles("activities/penguine_jump/fireworks_1")),
      fireworks2_(needs.Particles("activities/penguine_jump/fireworks_2")),
      success_(needs.Particles("activities/penguine_jump/success")) {}

void PenguineJumpParticles::Animate(ParticleAnimator& effect, const DisplayPtr& obj, double seconds) const {
    if (!obj || !obj->parent()) return;
    effect.Animate(clock_, obj, seconds);
    // The scale is set again at each play, after the effect has been started, so it follows
    // DesignScale(): at a design scale of 2 it is 2.4.
    if (const auto& system = effect.ParticleSystem()) system->setScale(EFFECT_SCALE * DesignScale());
}

}  // namespace game::jumper
