#pragma once

#include "activities/pet_care/BathRules.h"
#include "activities/pet_care/RubbingStep.h"

namespace game::pet_care {

/// The bath's second step: where the soap rubs, bubbles of its kind grow on the wool.
class Soaping : public RubbingStep {
public:
    explicit Soaping(Bath& bath);

private:
    void AddFoam();
    void Selected(const Image& item) override;
    void Rubbed() override;
    void LetGo() override;
    void Giggle();

    const std::vector<ImagePtr> bubbles_;
    Lather lather_;
    TexturePtr bubbleTexture_;
    bool hasGiggled_ = false;
};

}  // namespace game::pet_care
