#pragma once

#include <algorithm>
#include <numbers>

namespace engine {

inline constexpr double radiansPerDegree = std::numbers::pi / 180;

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

/// Left and top edges are inside, right and bottom outside; two that only touch don't overlap.
struct Rect {
    double x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    Point centre() const { return {x + width / 2, y + height / 2}; }
    bool empty() const { return width <= 0 || height <= 0; }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    bool overlaps(const Rect& r) const {
        return !empty() && !r.empty() && x < r.right() && r.x < right() && y < r.bottom() && r.y < bottom();
    }
    Rect grown(double by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    Rect common(const Rect& r) const;  // empty where they don't overlap
    Rect united(const Rect& r) const;  // one without any extent adds nothing
};

/// Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty).
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Matrix operator*(const Matrix& inner) const {  // first the inner one
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    bool flat() const { return a * d == b * c; }  // no way back
    Matrix inverted() const;                      // of a flat one: all zero
    Point back(Point p) const;                    // where it came from; of a flat one: (0, 0)
    Rect bounds(const Rect& r) const;
};

}  // namespace engine
