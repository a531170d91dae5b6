#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

// The roofs at night.
inline constexpr Row superhero1[] = {
    {0, {235, 320}, Across(50), Bottom(735)},    // hero, standing
    {1, {350, 194}, Across(380), Down(420)},     // hero, flying
    {2, {240, 190}, Across(170), Down(100)},     // helicopter
    {3, {150, 150}, Across(520), Bottom(868)},   // cat
    {4, {130, 150}, Across(250), Bottom(1090)},  // shield
    {5, {110, 140}, Across(555), Bottom(275)},   // lightning
};
using Superhero1ObjectsOrginizationActivity = BuiltInRoom<superhero1>;

// The secret workshop.
inline constexpr Row superhero2[] = {
    {0, {270, 368}, Across(40), Bottom(1060)},   // hero, cheering
    {1, {360, 250}, Across(370), Bottom(1070)},  // motorcycle
    {2, {130, 170}, Across(370), Bottom(664)},   // microscope
    {3, {160, 190}, Across(80), Bottom(500)},    // shield
    {4, {120, 182}, Across(580), Bottom(664)},   // robot
    {5, {110, 150}, Across(470), Bottom(365)},   // lightning
};
using Superhero2ObjectsOrginizationActivity = BuiltInRoom<superhero2>;

// Space.
inline constexpr Row superhero3[] = {
    {0, {370, 206}, Across(40), Down(490)},      // hero, flying
    {1, {260, 260}, Across(470), Down(370)},     // rocket
    {2, {220, 200}, Across(170), Down(160)},     // saucer
    {3, {240, 160}, Across(490), Down(100)},     // planet
    {4, {220, 300}, Across(450), Bottom(1080)},  // hero, cheering
    {5, {150, 228}, Across(130), Bottom(1060)},  // robot
};
using Superhero3ObjectsOrginizationActivity = BuiltInRoom<superhero3>;

}  // namespace game::rooms
