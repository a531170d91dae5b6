#pragma once

#include "activities/pet_care/BathRules.h"
#include "activities/pet_care/RubbingStep.h"

namespace game::pet_care {

/// The bath's last step: a towel or warm air takes the drops away, one by one.
class Drying : public RubbingStep {
public:
    explicit Drying(Bath& bath);

private:
    void Selected(const Image& item) override;
    void Rubbed() override;
    void LetGo() override;

    std::string toolName_;
    Wetness wetness_;
};

}  // namespace game::pet_care
