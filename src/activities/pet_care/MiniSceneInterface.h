#pragma once

#include "framework/Common.h"

namespace game::pet_care {

// What the scenes send up to the stage. Those that start a scene carry the pet.
inline constexpr const char* ANIMAL_SELECTION = "AnimalSelection";
inline constexpr const char* START_BATH_PHASE = "StartBathPhase";
inline constexpr const char* START_EAT_PHASE = "StartEatPhase";
inline constexpr const char* ANIMAL_DRESS_START = "AnimalDressStart";
inline constexpr const char* EXIT_ANIMAL_WASH = "ExitAnimalWash";

/// One of the pet's four scenes, made for one visit. It is on the stage when it is started. After its end
/// it is disposed, which ends all that it has kept for its `life()`.
class MiniSceneInterface : public Container {
public:
    virtual void Start() = 0;
    virtual void End() = 0;
    virtual bool AsksBeforeLeaving() const { return false; }

protected:
    ContainerPtr self() { return std::static_pointer_cast<Container>(shared_from_this()); }
};

}  // namespace game::pet_care
