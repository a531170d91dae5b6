#pragma once

#include <string>
#include <vector>

#include "activities/cake/Zones.h"

namespace game::cake {

/// One sort of candy of the pastry shop.
struct Candy {
    std::string name;  // of its picture, and in the price list
    Place place;
    std::string prefix = "";  // of its frames, when it moves on the cake
    double frequency = 1;
};

/// What the three dishes hold, as the game's element lists it.
struct Assortment {
    explicit Assortment(const Xml& xml);

    std::vector<Candy> up, side, animated;
};

}  // namespace game::cake
