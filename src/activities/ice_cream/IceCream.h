#pragma once

#include "activities/ice_cream/Orders.h"
#include "framework/stage/needs/Needed.h"

namespace game::ice_cream {

/// The ice cream on the counter: it grows from the cone up, and is eaten from the top down.
class IceCream : public Container {
public:
    IceCream(Clock& clock, NeededSheet sheet, Order order, Point coneCentre);

    std::size_t built() const { return clips_.size(); }
    bool isComplete() const { return built() == order_.size(); }
    const Element& expected() const { return order_[built()]; }  // while it isn't complete

    /// The expected element falls into its place. `onLanded` doesn't come for the last one.
    void Add(std::function<void()> onLanded);
    void Glow();
    void Bite();
    bool isEaten() const { return left_ == 0; }

protected:
    /// The gaps between its pieces, too: the finger that says "eat" points at its middle.
    DisplayObject* hitInside(Point own) override { return DisplayObject::hitInside(own); }

private:
    void Squash(const ClipPtr& clip);

    Clock& clock_;
    const NeededSheet sheet_;
    const Order order_;
    std::vector<ClipPtr> clips_;  // their frames are the bites
    std::size_t left_;            // elements not yet eaten
};

}  // namespace game::ice_cream
