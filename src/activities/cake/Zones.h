#pragma once

#include <map>
#include <vector>

#include "framework/Common.h"

namespace game::cake {

/// Where on a cake a candy belongs.
enum class Place { top, side };

/// The rectangles on the stage by which a cake takes its candies.
struct Zones {
    Rect top;   // the flat top
    Rect body;  // takes side candies, where the top doesn't

    bool Accepts(Place place, const Rect& candy) const;
};

/// Deals out where tapped candies land: a row after the other, each in a random order. No place comes twice
/// until both rows are full.
class Spots {
public:
    Point Next(const Zones& zones, Place place, Point size);  // the upper left corner of a candy of that size

private:
    struct Deal {
        std::vector<double> columns;  // still free in this row
        bool isSecondRow = true;
    };
    std::map<Place, Deal> deals_;
};

}  // namespace game::cake
