/*
 * Loads one particle animator for each entry of a small table and later starts the one asked for
 * at an object. The constructor fills effects_, and AnimateParticle looks there by type and hands
 * the emitter back for the caller to add.
 */
#include "activities/pet_care/AnimalWasherParticles.h"

#include "activities/common/Placing.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::pet_care {

namespace {

constexpr struct {
    const char *type, *file;
    double scale;
} EFFECTS[] = {
    {"blue", "shower_blue", 1.5},     {"item_match", "item_match", 1}, {"colors", "shower_colors", 1.5},
    {"orange", "shower_orange", 1.5}, {"red", "shower_red", 1.5},
};

}  // namespace

AnimalWasherParticles::AnimalWasherParticles(Needs& needs) {
    for (const auto& [type, file, scale] : EFFECTS) {
        // Folder and file share a name: "blue" gives
        // activities/animal_wash/particles/shower_blue/shower_blue.
        const std::string path = std::string("activities/animal_wash/particles/") + file + "/" + file;
        effects_[type] = {&needs.Particles(path), scale};
    }
}

std::shared_ptr<Particles> AnimalWasherParticles::AnimateParticle(Clock& clock, const DisplayPtr& obj,
                                                                  double duration,
                                                                  const std::string& type) const {
    if (!obj || !obj->parent() || !effects_.contains(type)) return nullptr;
    const Effect& effect = effects_.at(type);
    effect.animator->Animate(clock, obj, duration, {.animateOnStage = true});
    const auto emitter = Scaled(effect.animator->ParticleSystem(), effect.scale);
    // Water or sparkles lying over the pet must not catch touches meant for what is below.
    emitter->touchable = false;
    return emitter;
}

}  // namespace game::pet_care
