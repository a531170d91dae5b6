#pragma once

#include "engine/clock/Tween.h"
#include "engine/display/Container.h"
#include "engine/display/LeadingFinger.h"

namespace engine {

/// A clipped window onto a row or column of items that a finger scrolls and throws.
/// A tap on an item stays a tap.
class Scroller : public Container {
public:
    enum class Direction { horizontal, vertical };
    Scroller(double width, double height, Direction direction);
    void resize(double width, double height);
    void setBackground(const DisplayPtr& background);  // stretched behind the items, stays in place

    // The items lie one after another in their present sizes.
    void addItem(const DisplayPtr& item);
    void removeItem(const DisplayPtr& item);  // the next ones close up
    void removeItems();
    const std::vector<DisplayPtr>& items() const { return items_->children(); }
    void setLayout(double gap, double before = 0, double after = 0);
    void arrange();  // anew, when sizes have changed

    // How it moves.
    void setPages(double size, bool snap = true);              // a throw leads to the next one
    void setThrow(double seconds, double minimumSpeed = 500);  // at most; units a second
    void setElastic(bool elastic);                             // beyond its ends; on by default
    void setScrolling(bool on);                                // by fingers; also during a drag
    void stopScrolling();                                      // also lets go of the finger

    double position() const { return position_; }  // from 0 to maxPosition()
    double maxPosition() const;
    void scrollTo(double position, double seconds = 0);  // as far as it goes

    Notice<Scroller&> grabbed;  // a finger begins to scroll

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, width_, height_}); }
    std::string_view className() const override { return "Scroller"; }
    void dispose() override;

protected:
    int leadingFinger() const { return drag_.finger.id(); }  // 0: none

private:
    void furnish();
    double along(Point place) const { return direction_ == Direction::horizontal ? place.x : place.y; }
    double length() const { return along({width_, height_}); }
    void put(double position);
    void hear(const TouchEvent& event);
    void follow(const Touch& touch);
    double fingerSpeed() const;  // units a second, towards the end
    void letGo();
    double nextStop(double speed) const;
    void glide(double target, double seconds);

    double width_, height_;
    const Direction direction_;
    ContainerPtr items_;
    DisplayPtr background_;
    double gap_ = 0, before_ = 0, after_ = 0;
    double itemsLength_ = 0;
    double position_ = 0;

    double pageSize_ = 0;
    bool snaps_ = false, elastic_ = true, scrolling_ = true;
    double throwSeconds_ = 1.5, minimumSpeed_ = 500;

    struct Step {
        double way, at;  // ms
    };
    struct Drag {
        LeadingFinger finger;
        bool scrolls = false;       // it is more than a tap
        std::vector<Step> steps{};  // the last ones
    };
    Drag drag_;
    Scope dragging_{&life()}, motion_{&life()};
};

}  // namespace engine
