#pragma once

#include "activities/pet_care/BathStep.h"

namespace game::pet_care {

/// The bath's first step: the child tries tubs, as many as it likes.
class TubChoice : public BathStep {
public:
    explicit TubChoice(Bath& bath)
        : BathStep(bath, {.prefix = "bathtub", .columns = 3, .tagWidth = 0.6, .lift = 0.24}) {}

private:
    void Selected(const Image& item) override {
        bath_.tub->setTexture(item.texture());
        bath_.tub->name = item.name;
        bath_.pet->PlayAnimationThenResume("dirty_wow", "dirty_idle");
        Done();
    }
};

}  // namespace game::pet_care
