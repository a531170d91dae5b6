#pragma once

#include <span>
#include <string>
#include <string_view>

#include "framework/Common.h"

/// What the customers ask for, and which item of the counter gives what.
namespace game::ice_cream {

/// A cone, a scoop, a topping or a piece of cake. In design units, from the thought bubble's top-left corner.
struct Element {
    struct Size {
        double width, height;
    };
    std::string_view name;
    Point centre;
    Size size;
    bool behind = false;  // of those that came before it
};

/// In the order in which it is shown and built: the cone is the first.
using Order = std::span<const Element>;

inline constexpr unsigned ORDERS = 9;
Order OrderAt(unsigned index);

std::string ItemOf(std::string_view element);  // "ball_2" comes from "flavor_2"

/// Gives the element's picture its size and its place, `factor` times as large, with the pivot in its middle.
void Place(DisplayObject& picture, const Element& element, double factor);

}  // namespace game::ice_cream
