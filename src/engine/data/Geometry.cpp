/*
 * Works out overlaps and unions of rectangles, and takes points and rectangles through a matrix or
 * back. Nothing here changes its operands.
 */
#include "engine/data/Geometry.h"

#include <cmath>

namespace engine {

Rect Rect::common(const Rect& r) const {
    const double left = std::max(x, r.x), top = std::max(y, r.y);
    // Apart, the difference is negative and becomes 0: x 0 to 10 with x 20 to 25 gives left 20 and
    // width 10 - 20, so 0.
    return {left, top, std::max(0.0, std::min(right(), r.right()) - left),
            std::max(0.0, std::min(bottom(), r.bottom()) - top)};
}

Rect Rect::united(const Rect& r) const {
    if (r.width == 0 && r.height == 0) return *this;
    if (width == 0 && height == 0) return r;
    const double left = std::min(x, r.x), top = std::min(y, r.y);
    return {left, top, std::max(right(), r.right()) - left, std::max(bottom(), r.bottom()) - top};
}

Matrix Matrix::inverted() const {
    const double determinant = a * d - b * c;
    if (determinant == 0) return {0, 0, 0, 0, 0, 0};
    Matrix result{d / determinant, -b / determinant, -c / determinant, a / determinant, 0, 0};
    // The way back takes off the shift before it turns, so the new shift is the old one through
    // the inverted part, negated.
    result.tx = -(result.a * tx + result.c * ty);
    result.ty = -(result.b * tx + result.d * ty);
    return result;
}

Point Matrix::back(Point p) const {
    const double determinant = a * d - b * c;
    if (determinant == 0) return {};
    const double x = p.x - tx, y = p.y - ty;  // first: so a corner comes back exactly
    return {(d * x - c * y) / determinant, (a * y - b * x) / determinant};
}

Rect Matrix::bounds(const Rect& r) const {
    const Point corner = *this * Point{r.x, r.y};
    const double right = a * r.width, down = b * r.width;      // the way along the upper edge
    const double across = c * r.height, below = d * r.height;  // and along the left one
    // An edge that runs backwards moves the corner: with a = -1 and width 10, x drops by 10 and
    // the width stays 10.
    return {corner.x + std::min(0.0, right) + std::min(0.0, across),
            corner.y + std::min(0.0, down) + std::min(0.0, below), std::abs(right) + std::abs(across),
            std::abs(down) + std::abs(below)};
}

}  // namespace engine
