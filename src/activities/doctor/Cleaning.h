#pragma once

#include <optional>
#include <vector>

#include "activities/doctor/Hand.h"

namespace game::doctor {

/// Things on the hand that vanish under a tool: drops fade, germs shrink. One that the tool leaves early
/// waits as it is; one that is nearly gone goes by itself.
class Cleaning {
public:
    /// The items are measured now. `vanishing` is the property that goes to 0.
    Cleaning(Clock& clock, const Hand& hand, const std::vector<ImagePtr>& items, Property vanishing,
             std::function<void()> onClean);

    void Work(const Rect& workingEnd);

private:
    struct Item {
        ImagePtr image;
        Rect rect;
        std::optional<Tween> going;  // from its first hit on
    };

    void Vanish(Item& item);

    Clock& clock_;
    const Property vanishing_;
    const std::function<void()> onClean_;
    std::vector<Item> items_;
    std::size_t gone_ = 0;
    Scope life_{nullptr};
};

std::vector<ImagePtr> AddBloodSpots(const Hand& hand);
std::vector<ImagePtr> AddGerms(const Hand& hand, Clock& clock, Scope& scope);  // they spin now and then

}  // namespace game::doctor
