/*
 * Checks where on a cake a candy may lie and where tapped candies are put, by calculation alone
 * and without playing the activity. Accepts judges a place from the candy's rectangle, while Spots
 * remembers how far its rows have been filled.
 */
#include "activities/cake/Zones.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

namespace game::cake {
namespace {

// The top ends at y 180 and the body at x 780, so the candies below at y 180 and x 780 only touch
// those edges, which is not enough.
constexpr Zones CAKE = {.top = {140, 100, 600, 80}, .body = {100, 100, 680, 500}};

TEST(CakeZones, ACandyStaysOnlyWhereItsKindBelongs) {
    const struct {
        Rect candy;
        bool onTop, onSide;
    } CASES[] = {
        {{300, 20, 90, 90}, true, false},    // reaches the top from above
        {{300, 170, 90, 90}, true, false},   // over both
        {{300, 180, 90, 90}, false, true},   // just below the top
        {{20, 590, 90, 90}, false, true},    // on the plate's corner
        {{780, 300, 90, 90}, false, false},  // beside the cake
    };
    for (const auto& [candy, onTop, onSide] : CASES) {
        EXPECT_EQ(CAKE.Accepts(Place::top, candy), onTop) << candy.y;
        EXPECT_EQ(CAKE.Accepts(Place::side, candy), onSide) << candy.y;
    }
}

TEST(CakeZones, TappedCandiesFillOneRowAfterTheOtherWithoutHidingEachOther) {
    Loop loop({});
    using Row = std::set<std::pair<long, long>>;
    // One object serves all the calls, since each row continues from the last.
    Spots spots;
    const auto next = [&spots](Place place, int count) {
        Row row;
        while (count-- > 0) {
            const Point spot = spots.Next(CAKE, place, {60, 90});
            row.emplace(std::lround(spot.x), std::lround(spot.y));
        }
        return row;
    };
    // Rows of four and five take turns, shifted by half a step of 100, and each is centred on the
    // top.
    const Row middle{{260, 50}, {360, 50}, {460, 50}, {560, 50}};
    EXPECT_EQ(next(Place::top, 4), middle);
    EXPECT_EQ(next(Place::top, 5), (Row{{210, 70}, {310, 70}, {410, 70}, {510, 70}, {610, 70}}));
    EXPECT_EQ(next(Place::top, 4), middle);

    EXPECT_EQ(
        next(Place::side, 8),
        (Row{
            {130, 420}, {210, 440}, {290, 460}, {370, 480}, {450, 480}, {530, 460}, {610, 440}, {690, 420}}));
    EXPECT_EQ(next(Place::side, 7),
              (Row{{170, 349}, {250, 369}, {330, 389}, {410, 409}, {490, 389}, {570, 369}, {650, 349}}));
}

}  // namespace
}  // namespace game::cake
