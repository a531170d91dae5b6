#pragma once

#include "engine/display/Container.h"

namespace engine {

/// Shows how much of something there is: a fill that grows over its ground.
class FillBar : public Container {
public:
    enum class Direction { right, up };
    FillBar(Direction direction, DisplayPtr ground, DisplayPtr fill);  // the fill at its full size

    void setRange(double least, double most);  // 0 to 100 at first
    double value() const { return value_; }
    void setValue(double value);  // keeps within the range

    std::string_view className() const override { return "FillBar"; }

private:
    void show();

    const Direction direction_;
    DisplayPtr fill_;
    Rect full_;  // the whole fill
    double least_ = 0, most_ = 100, value_ = 0;
};

}  // namespace engine
