#pragma once

#include <memory>

#include "activities/pet_care/BathStep.h"

namespace game::pet_care {

/// The bathroom. A tub, soap, the shower and a towel follow each other, each by a tap on the go button.
/// Only a bath that was brought to its end is remembered.
class BathScene : public MiniSceneInterface {
public:
    BathScene(GamePlay& play, PetPtr pet) : play_(play), pet_(std::move(pet)) {}

    void Start() override;
    void End() override;
    bool AsksBeforeLeaving() const override { return true; }

private:
    double AddRoom();  // the height of the water
    void AddWindow(double bottom);
    void ShowBird();
    void AddTubAndPet(double waterLine);
    void BeginStep();
    void AddDoneBtn();
    void DoneBtnClicked();
    void FinishScene();

    GamePlay& play_;
    const PetPtr pet_;
    SkeletonSpritePtr window_;
    ImagePtr goButton_;
    std::unique_ptr<Bath> bath_;
    std::unique_ptr<BathStep> step_;
    std::size_t stepsBegun_ = 0;
    Scope bird_{&life()}, pulse_{&life()};
};

}  // namespace game::pet_care
