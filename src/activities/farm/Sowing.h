#pragma once

#include <optional>

#include "activities/farm/HandTool.h"

namespace game::farm {

/// The left edges of a row's soils, spread evenly over the stage; at least one.
std::vector<double> SoilPlaces(double stageWidth, double scaleX, double soilWidth);

/// Heaps of soil rise from the furrows, and the bag drops a seed into each that it is held over.
class Sowing {
public:
    Sowing(Field& field, Point button, NeededSound plop, std::function<void()> onDone);

private:
    void AddSoils(FarmingRowInfo& row);
    void SeedsBagTouchHandler();
    void Sow(Spot& spot);

    Field& field_;
    const NeededSound plop_;
    const std::function<void()> onDone_;
    std::optional<HandTool> bag_;
    std::size_t currSeedsNum_ = 0;
    Scope life_{nullptr};
};

}  // namespace game::farm
