#include "activities/cake/Zones.h"

#include <cmath>

#include "framework/base/utils/Random.h"

namespace game::cake {

namespace {

constexpr int TOP_COLUMNS = 6;
constexpr int SIDE_COLUMNS = 17, MIDDLE_COLUMN = 9;
constexpr double SIDE_ROW = 0.6;                                // of the body's height
constexpr double TOP_ROWS_APART = 0.25, SIDE_ROWS_APART = 0.9;  // of the top's height, of a candy's

/// The second row stands between the columns of the first.
std::vector<double> ColumnsOf(Place place, bool isSecondRow) {
    if (place == Place::side)
        return isSecondRow ? std::vector<double>{3, 5, 7, 9, 11, 13, 15}
                           : std::vector<double>{2, 4, 6, 8, 10, 12, 14, 16};
    return isSecondRow ? std::vector<double>{1.5, 2.5, 3.5, 4.5, 5.5} : std::vector<double>{2, 3, 4, 5};
}

/// Of a candy in the middle of a column, counted from 1.
double LeftEdge(const Rect& zone, int columns, double column, double width) {
    return zone.x + (column - 0.5) * zone.width / columns - width / 2;
}

}  // namespace

bool Zones::Accepts(Place place, const Rect& candy) const {
    return place == Place::top ? candy.overlaps(top) : candy.overlaps(body) && !candy.overlaps(top);
}

Point Spots::Next(const Zones& zones, Place place, Point size) {
    auto& [columns, isSecondRow] = deals_[place];
    if (columns.empty()) {
        isSecondRow = !isSecondRow;
        columns = ColumnsOf(place, isSecondRow);
        Utils::RandomizeArray(columns);
    }
    const double column = columns.back();
    columns.pop_back();

    const auto& [top, body] = zones;
    if (place == Place::top) {
        const double foot = 0.5 + (isSecondRow ? TOP_ROWS_APART : 0);
        return {LeftEdge(top, TOP_COLUMNS, column, size.x), body.y + foot * top.height - size.y};
    }
    // The cake is round: its rows sag towards the middle.
    const double sag = (MIDDLE_COLUMN - std::abs(column - MIDDLE_COLUMN)) / MIDDLE_COLUMN;
    const double drop = sag - (isSecondRow ? SIDE_ROWS_APART : 0);
    return {LeftEdge(body, SIDE_COLUMNS, column, size.x), body.y + SIDE_ROW * body.height + drop * size.y};
}

}  // namespace game::cake
