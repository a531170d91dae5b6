#pragma once

#include "engine/display/Container.h"

namespace engine {

/// A clipped window onto a row or column of items that a finger scrolls.
/// A tap on an item stays a tap.
class Scroller : public Container {
public:
    enum class Direction { horizontal, vertical, both };
    Scroller(double width, double height, Direction direction);

    Container& items() { return *items_; }
    void setLayout(double gap, double inset = 0, bool centred = true);  // places the items in a line
    void setPage(double size, bool snap = true);
    void setThrow(double seconds, double minimumSpeed = 0);
    void setScrolling(bool on);  // also during a drag
    void stopScrolling();
    double position() const;
    double maxPosition() const;
    void scrollTo(double position, double seconds = 0);
    int page() const;

    Notice<Scroller&> scrolled;
    Notice<Scroller&> settled;

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, width_, height_}); }
    std::string_view className() const override { return "Scroller"; }

private:
    double width_, height_;
    Direction direction_;
    std::shared_ptr<Container> items_;
    struct Motion;
    std::shared_ptr<Motion> motion_;
};

}  // namespace engine
