#pragma once

#include "activities/farm/Ride.h"

namespace game::farm {

/// The tractor chugs over the rows and leaves furrows behind it.
class Ploughing final : public Ride {
public:
    Ploughing(Field& field, NeededSound engine, std::function<void()> onDone);

private:
    double WaitingX() const override { return tileWidth_; }
    void Arrived() override { Moved(); }
    void Moved() override { UncoverUpTo(machine().x()); }
    bool IsThrough(bool isReleased) const override;
    void LeavesRow() override;
    void LeftField() override { running_.end(); }

    void UncoverUpTo(double x) const;

    const double tileWidth_;
    Scope running_{nullptr};
};

}  // namespace game::farm
