#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

// The garage.
inline constexpr Row car1[] = {
    {"car_17", {632, 291}, Across(115), Bottom(1033)},                   // the mat and the tool cart
    {4, {325, 283}, In("car_17", 0, 109), On("car_17", 0, 182)},         // hoist
    {3, {293, 222}, In(4, 0, -125), In(4, 0, 15)},                       // flag
    {2, {425, 140}, In(3, 0, -70), In(3, 1, -111)},                      // racing car
    {0, {66, 481}, Across(170), Down(95)},                               // traffic light
    {1, {104, 320}, Across(232), Down(254)},                             // fuel pump
    {5, {132, 43}, In("car_17", 280. / 632), In("car_17", 200. / 291)},  // wrench
    {6, {82, 83}, In("car_17", 500. / 632), In("car_17", 212. / 292)},   // wheel
    {7, {56, 87}, In("car_17", 463. / 632), In("car_17", 24. / 292)},    // oil can
};
using Car1ObjectsOrginizationActivity = BuiltInRoom<car1>;

// The building site.
inline constexpr Row car2[] = {
    {"car2_15", {400, 420}, Right(14), Bottom(710)},            // the house in its scaffold
    {0, {340, 400}, Across(5), Bottom(690)},                    // crane
    {1, {250, 230}, Across(30), Bottom(960)},                   // tractor
    {2, {360, 240}, Across(380), Bottom(975)},                  // digger
    {3, {150, 140}, Across(250), Bottom(1115)},                 // barrier
    {4, {150, 110}, In("car2_15", 0.08), On("car2_15", 0.2)},   // bricks
    {5, {100, 110}, In("car2_15", 0.68), On("car2_15", 0.58)},  // bucket
    {6, {100, 120}, Across(600), Bottom(1115)},                 // cone
};
using Car2ObjectsOrginizationActivity = BuiltInRoom<car2>;

// The street.
inline constexpr Row car5[] = {
    {"car5_15", {107, 168}, Across(575), Down(900)},  // hydrant
    {"car5_16", {61, 280}, Across(620), Down(444)},   // lamp
    {"car5_17", {353, 79}, Across(330), Down(284)},   // awning
    {0, {280, 200}, Across(15), Bottom(835)},         // bus
    {1, {260, 200}, Across(300), Bottom(945)},        // fire engine
    {2, {210, 135}, Across(50), Bottom(975)},         // taxi
    {3, {70, 300}, Across(300), Bottom(705)},         // traffic light
    {4, {180, 130}, Across(410), Bottom(700)},        // bicycle
    {5, {190, 160}, Across(125), Down(90)},           // helicopter
    {6, {150, 125}, Across(280), Bottom(1110)},       // scooter
};
using Car5ObjectsOrginizationActivity = BuiltInRoom<car5>;

}  // namespace game::rooms
