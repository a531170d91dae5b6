#pragma once

#include "framework/Common.h"

namespace game {

/// A square of a scrolling strip. It takes touches all over, and keeps its size whatever its item does.
class StripCell : public Container {
public:
    StripCell(double side, double alpha) : side_(side) {
        const auto square = std::make_shared<Quad>(side, side, 0xffffff);
        square->setAlpha(alpha);
        addChild(square);
    }

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, side_, side_}); }
    std::string_view className() const override { return "StripCell"; }

private:
    const double side_;
};

}  // namespace game
