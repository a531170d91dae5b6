/*
 * Holds the orders as constant tables, finds the counter item that yields an element, and lays out
 * an element's picture. A table's sequence is the sequence of building and, together with
 * `behind`, settles what covers what. An Order is a view into these static arrays, so it can be
 * copied and kept without owning anything.
 */
#include "activities/ice_cream/Orders.h"

#include <array>

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::ice_cream {

namespace {

constexpr Element::Size CONE{39.2, 80}, SHORT_CONE{39.2, 59.2};
constexpr Element::Size BIG_SCOOP{45, 45}, SCOOP{36, 36}, TOPPING{28, 24}, CAKE{50.4, 63.2};
constexpr bool BEHIND = true;

constexpr Element ORDER_0[] = {
    {"biscuit_1", {171.7, 106.8}, CONE},
    {"ball_2", {170.8, 55.3}, BIG_SCOOP, BEHIND},
    {"ball_5", {163.2, 34.25}, SCOOP},
    {"candy_1", {170, 21}, TOPPING},
};
constexpr Element ORDER_1[] = {
    {"biscuit_3", {167.7, 111.8}, CONE},
    {"ball_2", {168.8, 64.3}, BIG_SCOOP, BEHIND},
    {"ball_6", {163.2, 41.25}, SCOOP},
    {"candy_2", {157, 40}, TOPPING},
};
// The cake stands left of the cone: it reaches to 131.75 + 25.2 = 156.95, and the cone begins at
// 186.7 - 19.6 = 167.1.
constexpr Element ORDER_2[] = {
    {"biscuit_3", {186.7, 110.8}, CONE}, {"ball_3", {186.8, 60.3}, BIG_SCOOP, BEHIND},
    {"ball_4", {182.2, 42.25}, SCOOP},   {"candy_2", {188, 32}, TOPPING},
    {"cake_1", {131.75, 81.75}, CAKE},
};
// Two elements are behind here: ball_2 goes under ball_1, and both under the cone, while ball_3
// lies over all three.
constexpr Element ORDER_3[] = {
    {"biscuit_4", {167.7, 111.8}, CONE},
    {"ball_1", {175.8, 62.3}, SCOOP, BEHIND},
    {"ball_2", {154.95, 61.25}, SCOOP, BEHIND},
    {"ball_3", {166, 42.2}, SCOOP},
    {"candy_3", {167, 26}, TOPPING},
};
constexpr Element ORDER_4[] = {
    {"biscuit_1", {167.7, 111.8}, CONE}, {"ball_4", {178.8, 61.3}, SCOOP}, {"ball_5", {152.95, 61.25}, SCOOP},
    {"ball_6", {167, 37.2}, SCOOP},      {"candy_4", {158, 26}, TOPPING},
};
constexpr Element ORDER_5[] = {
    {"biscuit_1", {191.7, 109.8}, CONE}, {"ball_4", {200.8, 59.3}, SCOOP}, {"ball_5", {179.95, 57.25}, SCOOP},
    {"ball_6", {190, 34.2}, SCOOP},      {"candy_4", {182, 24}, TOPPING},  {"cake_2", {132.75, 78.75}, CAKE},
};
constexpr Element ORDER_6[] = {
    {"biscuit_2", {169.25, 123.25}, SHORT_CONE},
    {"ball_3", {180.5, 83}, SCOOP},
    {"ball_2", {161, 84.75}, SCOOP},
    {"ball_4", {159.5, 63.25}, SCOOP},
    {"ball_6", {176, 58.25}, SCOOP},
    {"ball_1", {164.75, 37.75}, SCOOP},
    {"candy_1", {159, 24}, TOPPING},
};
constexpr Element ORDER_7[] = {
    {"biscuit_2", {172.25, 122.25}, SHORT_CONE},
    {"ball_1", {181.5, 82}, SCOOP},
    {"ball_2", {162, 80.75}, SCOOP},
    {"ball_3", {160.5, 54.25}, SCOOP},
    {"ball_4", {181, 53.25}, SCOOP},
    {"ball_5", {168.75, 30.75}, SCOOP},
    {"candy_2", {160, 23}, TOPPING},
};
constexpr Element ORDER_8[] = {
    {"biscuit_2", {184.25, 122.25}, SHORT_CONE},
    {"ball_1", {191.5, 81}, SCOOP},
    {"ball_2", {176, 81.75}, SCOOP},
    {"ball_3", {172.5, 56.25}, SCOOP},
    {"ball_4", {194, 55.25}, SCOOP},
    {"ball_5", {180.75, 28.75}, SCOOP},
    {"candy_2", {178, 22}, TOPPING},
    {"cake_3", {129.75, 80.75}, CAKE},
};
constexpr std::array<Order, ORDERS> ALL = {ORDER_0, ORDER_1, ORDER_2, ORDER_3, ORDER_4,
                                           ORDER_5, ORDER_6, ORDER_7, ORDER_8};

/// What their names begin with: an item and its element end in the same number. No order has yogurt yet.
constexpr struct {
    std::string_view element, item;
} KINDS[] = {{"ball_", "flavor_"},       {"biscuit_", "icon_biscuit_"},    {"cake_", "icon_cake_"},
             {"candy_", "glass_candy_"}, {"yogurt_top", "yogurt_machine"}, {"icon_yogurt", "icon_yogurt"}};

}  // namespace

// The index must be below ORDERS, for at() throws otherwise.
Order OrderAt(unsigned index) { return ALL.at(index); }

// The first kind whose prefix fits wins, and the rest of the name is carried over: "cake_3" leaves
// "3" and gives "icon_cake_3". "yogurt_top" leaves nothing, so it gives plain "yogurt_machine".
std::string ItemOf(std::string_view element) {
    for (const auto& kind : KINDS)
        if (element.starts_with(kind.element))
            return std::string(kind.item).append(element.substr(kind.element.size()));
    throw Error("No item gives " + std::string(element));
}

// With a factor of 2, a cone of 39.2 by 80 centred at (171.7, 106.8) becomes 78.4 by 160 at
// (343.4, 213.6). The centre can serve as the place because the pivot is in the middle.
void Place(DisplayObject& picture, const Element& element, double factor) {
    Resize(picture, element.size.width * factor, element.size.height * factor);
    Utils::AlignPivots(picture);
    picture.setPlace(element.centre.x * factor, element.centre.y * factor);
}

}  // namespace game::ice_cream
