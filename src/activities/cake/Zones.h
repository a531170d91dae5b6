#pragma once

#include "framework/Common.h"

namespace game::cake {

/// Where on a cake a candy belongs.
enum class Place { top, side };

/// The rectangles on the stage by which a cake takes its candies.
struct Zones {
    Rect top;   // the flat top
    Rect body;  // takes side candies, where the top doesn't

    bool Accepts(Place place, const Rect& candy) const;
    /// The upper left corner of a tapped candy of that size, by a throw of the dice.
    Point RandomSpot(Place place, Point size) const;
};

}  // namespace game::cake
