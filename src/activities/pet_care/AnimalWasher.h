#pragma once

#include <optional>

#include "activities/pet_care/GamePlay.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::pet_care {

/// A sheep of the child's own, to bathe, dress, photograph and feed. It wears its outfit tomorrow, and after
/// three hours it is muddy and hungry again.
class AnimalWasher : public AnimationInterface {
public:
    explicit AnimalWasher(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    const Kit kit_;
    std::optional<GamePlay> gameplay_;
};

}  // namespace game::pet_care
