#pragma once

#include <optional>

#include "activities/farm/Ride.h"

namespace game::farm {

/// The harvest in the vehicle: a pyramid with a layer for each row, in the vehicle's own space.
class Load {
public:
    Load(double vehicleWidth, double vehicleHeight) : width_(vehicleWidth), height_(vehicleHeight) {}

    std::optional<Point> Place(std::size_t row, double itemWidth, double itemHeight);  // none: no room

private:
    double width_, height_;
    std::array<std::vector<Rect>, NUM_FARMING_ROWS> layers_;
};

/// The vehicle picks the ripe plants of each row, from left to right.
class Reaping final : public Ride {
public:
    Reaping(Field& field, NeededSound pluck, std::function<void()> onDone);

private:
    double WaitingX() const override;
    void Moved() override;
    bool IsThrough(bool isReleased) const override;
    void LeftField() override;

    void Reap(Spot& spot);

    const NeededSound pluck_;
    const ImagePtr vehicle_;
    const ContainerPtr withLoad_ = std::make_shared<Container>();
    Load load_;
};

}  // namespace game::farm
