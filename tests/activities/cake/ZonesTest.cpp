#include "activities/cake/Zones.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

namespace game::cake {
namespace {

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

TEST(CakeZones, TappedCandiesLandInTheMiddleColumnsOfTheTopAndAlongASaggingRow) {
    Loop loop({});
    using Spots = std::set<std::pair<long, long>>;
    const auto spots = [](Place place) {
        Spots all;
        for (int tap = 0; tap < 200; ++tap) {
            const Point spot = CAKE.RandomSpot(place, {60, 90});
            all.emplace(std::lround(spot.x), std::lround(spot.y));
        }
        return all;
    };
    EXPECT_EQ(spots(Place::top), (Spots{{260, 50}, {360, 50}, {460, 50}, {560, 50}}));
    EXPECT_EQ(
        spots(Place::side),
        (Spots{
            {130, 420}, {210, 440}, {290, 460}, {370, 480}, {450, 480}, {530, 460}, {610, 440}, {690, 420}}));
}

}  // namespace
}  // namespace game::cake
