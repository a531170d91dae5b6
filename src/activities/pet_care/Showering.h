#pragma once

#include "activities/pet_care/BathRules.h"
#include "activities/pet_care/BathStep.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::pet_care {

/// The bath's third step: the child leads the shower over the pet, which comes out white and dripping.
class Showering : public BathStep {
public:
    explicit Showering(Bath& bath);

private:
    void Selected(const Image& item) override;
    void OpenWater(const std::string& colour);
    void CloseWater();
    void UpdateShower(Point by);
    void FollowHead();
    void OnShowerMove(const Touch& touch);
    void LetGo();
    void AddWaterToAnimal();

    const SkeletonSpritePtr shower_;
    const ImagePtr head_;
    const ContainerPtr water_ = std::make_shared<Container>();
    std::shared_ptr<Particles> emitter_;  // or none
    DragDropTracker drag_;
    Rinse rinse_;
};

}  // namespace game::pet_care
