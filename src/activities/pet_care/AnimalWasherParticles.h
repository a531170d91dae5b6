#pragma once

#include <map>
#include <string>

#include "engine/effects/Particles.h"
#include "framework/stage/needs/Needs.h"

namespace game::pet_care {

/// The waters "blue", "colors", "orange" and "red", and the sparkle "item_match": one emitter of each.
class AnimalWasherParticles {
public:
    explicit AnimalWasherParticles(Needs& needs);

    /// On top of the stage, at the object's middle. None for an unknown type or an object without a parent.
    std::shared_ptr<Particles> AnimateParticle(Clock& clock, const DisplayPtr& obj, double duration,
                                               const std::string& type) const;

private:
    struct Effect {
        ParticleAnimator* animator;
        double scale;
    };
    std::map<std::string, Effect> effects_;
};

}  // namespace game::pet_care
