#pragma once

#include "activities/whack_levels/Supplies.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game::whack_levels {

/// A level's task: a tile for each kind of mole that it asks for, with how many are still to be hit.
/// It is as wide as the stage, and held by its middle.
class TaskManager : public Container {
public:
    TaskManager(const Supplies& supplies, const MoleCounts& moles);

    bool AnimalClicked(const Kind& kind);  // true: that was the last of its kind

    const MoleCounts& left() const { return left_; }
    bool Completed() const { return Total(left_) == 0; }
    double FinishedPercentage() const { return 1 - static_cast<double>(Total(left_)) / total_; }

private:
    ContainerPtr TaskSprite(const Supplies& supplies, int kind);

    MoleCounts left_;
    const int total_;
    std::array<std::shared_ptr<NumberSprite>, MOLE_KINDS> numbers_;
};

}  // namespace game::whack_levels
