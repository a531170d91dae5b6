#pragma once

#include "activities/ice_cream/Orders.h"
#include "framework/stage/needs/Needed.h"

namespace game::ice_cream {

/// The order as the customer thinks of it: what is built is clear, the next element glows, the rest is pale.
class OrderBubble : public Container {
public:
    OrderBubble(Clock& clock, const NeededSheet& sheet, Order order, double factor);

    /// The elements pop in one by one, each with the sound. After the last, all grow pale.
    void AnimateOrderElements(NeededSound drop, std::function<void()> onShown);
    void Highlight(std::size_t element);  // beyond the last: none
    void MakeClear(std::size_t element);
    void StopPulsing() { pulsing_.end(); }

private:
    void PopIn(std::size_t element);

    Clock& clock_;
    const Order order_;
    std::vector<ImagePtr> pictures_;
    NeededSound drop_;
    std::function<void()> onShown_;
    Scope pulsing_{&life()};
};

}  // namespace game::ice_cream
