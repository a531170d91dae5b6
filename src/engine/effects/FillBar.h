#pragma once

#include "engine/display/Container.h"

namespace engine {

/// Shows how much of something there is: a fill that grows over its ground.
class FillBar : public Container {
public:
    enum class Direction { right, up };
    FillBar(Direction direction, DisplayPtr ground, DisplayPtr fill);  // the fill at its full size

    double value() const { return value_; }
    void setValue(double value);  // 0 to 100

    std::string_view className() const override { return "FillBar"; }

private:
    void show();

    const Direction direction_;
    DisplayPtr fill_;
    Rect full_;  // the whole fill
    double value_ = 0;
};

}  // namespace engine
