#pragma once

#include "framework/Common.h"

namespace game::pet_care {

/// A clear rectangle to put things in. It takes touches all over, and keeps its size whatever they do.
class Box : public Container {
public:
    Box(double width, double height) : size_{0, 0, width, height} {
        const auto ground = std::make_shared<Quad>(width, height, 0);
        ground->setAlpha(0);
        addChild(ground);
    }

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds(size_); }

private:
    const Rect size_;
};

}  // namespace game::pet_care
