#include "activities/helicopter/Catching.h"

#include <array>
#include <cmath>

namespace game::helicopter {

namespace {

// Shares of the basket's size.
constexpr double OPENING_FROM = 0.1, OPENING_TO = 0.9;
constexpr double CATCH_LINE = 0.7, GIFT_IS_PAST = 0.6575;

// Shares of the falling thing's own size.
struct Reach {
    double from, to, bottom;
};
constexpr Reach GIFT_REACH = {1.0 / 15, 19.0 / 15, 0.95};
constexpr Reach BOMB_REACH = {1.0 / 6, 47.0 / 60, 1};
constexpr double BOMB_IS_PAST = 1.0 / 6;

struct Slot {
    double x;  // gift widths from the basket's middle
    double y;  // share of its height
};
constexpr std::array<Slot, 6> SLOTS = {
    {{-0.5, 0.175}, {0.2, 0.175}, {-1.2, 0.175}, {-1, 0.05}, {0, 0.05}, {-0.5, 0}}};

bool Reaches(const Rect& basket, const Rect& thing, const Reach& reach, double stageHeight) {
    const auto across = [](const Rect& rect, double part) { return std::trunc(rect.x + part * rect.width); };
    const double catchLine = std::trunc(stageHeight - CATCH_LINE * basket.height);
    return std::trunc(thing.y + reach.bottom * thing.height) >= catchLine &&
           across(thing, reach.to) >= across(basket, OPENING_FROM) &&
           across(thing, reach.from) <= across(basket, OPENING_TO);
}

}  // namespace

bool CatchesGift(const Rect& basket, const Rect& gift, double stageHeight) {
    return gift.y < stageHeight - GIFT_IS_PAST * basket.height &&
           Reaches(basket, gift, GIFT_REACH, stageHeight);
}

bool CatchesBomb(const Rect& basket, const Rect& bomb, double stageHeight) {
    return bomb.y < stageHeight - BOMB_IS_PAST * bomb.height &&
           Reaches(basket, bomb, BOMB_REACH, stageHeight);
}

Point SlotInBasket(int slot, const Rect& basket, double giftWidth) {
    const Slot& place = SLOTS.at(slot);
    return {std::max(0.0, std::trunc(basket.width / 2 + place.x * giftWidth)),
            std::trunc(place.y * basket.height)};
}

}  // namespace game::helicopter
