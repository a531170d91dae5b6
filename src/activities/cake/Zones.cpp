#include "activities/cake/Zones.h"

#include <cmath>

#include "framework/utils/Random.h"

namespace game::cake {

namespace {

constexpr int TOP_COLUMNS = 6;
constexpr int SIDE_COLUMNS = 17, MIDDLE_COLUMN = 9;
constexpr double SIDE_ROW = 0.6;  // of the body's height

/// Of a candy in the middle of a column, counted from 1.
double LeftEdge(const Rect& zone, int columns, int column, double width) {
    return zone.x + (column - 0.5) * zone.width / columns - width / 2;
}

}  // namespace

bool Zones::Accepts(Place place, const Rect& candy) const {
    return place == Place::top ? candy.overlaps(top) : candy.overlaps(body) && !candy.overlaps(top);
}

Point Zones::RandomSpot(Place place, Point size) const {
    if (place == Place::top) {
        const auto column = static_cast<int>(Utils::RandomRange(2, TOP_COLUMNS - 1));
        return {LeftEdge(top, TOP_COLUMNS, column, size.x), body.y + top.height / 2 - size.y};
    }
    // The cake is round: its row sags towards the middle.
    const int column = static_cast<int>(Utils::RandomRange(2, SIDE_COLUMNS)) / 2 * 2;
    const double sag = (MIDDLE_COLUMN - std::abs(column - MIDDLE_COLUMN)) * size.y / MIDDLE_COLUMN;
    return {LeftEdge(body, SIDE_COLUMNS, column, size.x), body.y + SIDE_ROW * body.height + sag};
}

}  // namespace game::cake
