#pragma once

#include <optional>

#include "activities/pet_care/GamePlay.h"
#include "activities/pet_care/PetHint.h"

namespace game::pet_care {

/// The pet on its carpet, between the buttons to the bath and to the kitchen, which show how clean and how
/// fed it is.
class SelectionScene : public MiniSceneInterface {
public:
    explicit SelectionScene(GamePlay& play) : play_(play) {}

    void Start() override;
    void End() override { hint_.reset(); }

private:
    void AddWindows();
    ContainerPtr MakeButton(const std::string& id, double level, const char* event);
    void AddCard(const ContainerPtr& bathButton, const ContainerPtr& foodButton);
    void Choose(const std::string& id, const char* event);
    std::string Looking(const char* action) const { return play_.AnimalWashStatus() + "_" + action; }

    GamePlay& play_;
    PetPtr pet_;
    std::optional<PetHint> hint_;
    Scope choosing_{&life()};
};

}  // namespace game::pet_care
