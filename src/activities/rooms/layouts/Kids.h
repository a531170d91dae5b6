#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

// The toy room.
inline constexpr Row kids1[] = {
    {0, {158, 139}, Across(533), Down(81)},   // kite
    {1, {156, 142}, Across(324), Down(732)},  // drum
    {2, {314, 301}, Across(70), Down(765)},   // locomotive
    {3, {220, 334}, Across(505), Down(700)},  // robot
    {4, {146, 229}, Across(150), Down(507)},  // teddy
    {5, {377, 411}, Across(345), Down(280)},  // tent
};
using Kids1ObjectsOrginizationActivity = BuiltInRoom<kids1>;

// The playground.
inline constexpr Row kids2[] = {
    {0, {170, 170}, Across(520), Down(90)},      // kite
    {1, {300, 370}, Across(30), Bottom(850)},    // slide
    {2, {340, 320}, Across(400), Bottom(770)},   // swing
    {3, {190, 210}, Across(260), Bottom(1080)},  // scooter
    {4, {120, 120}, Across(70), Bottom(1070)},   // ball
    {5, {120, 130}, Across(560), Bottom(1020)},  // bucket
    {6, {110, 170}, Across(250), Down(190)},     // balloon
};
using Kids2ObjectsOrginizationActivity = BuiltInRoom<kids2>;

// The beach.
inline constexpr Row kids3[] = {
    {"kid3_15", {768, 277, Extent::acrossKeepingShape}, Across(0), Bottom(805)},  // the sea
    {0, {300, 300}, Across(10), Bottom(1020)},                                    // parasol
    {1, {240, 210}, Across(500), Bottom(1030)},                                   // sandcastle
    {2, {115, 125}, Across(340), Bottom(950)},                                    // bucket
    {3, {140, 120}, Across(300), Bottom(1110)},                                   // crab
    {4, {220, 260}, Across(90), Above("kid3_15", 160)},                           // boat
    {5, {280, 290}, Across(440), Above("kid3_15", 190)},                          // whale
    {6, {170, 170}, Across(280), Down(110)},                                      // kite
};
using Kids3ObjectsOrginizationActivity = BuiltInRoom<kids3>;

}  // namespace game::rooms
