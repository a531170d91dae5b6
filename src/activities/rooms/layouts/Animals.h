#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

// The farm.
inline constexpr Row animals1[] = {
    {0, {330, 260}, Across(410), Bottom(850)},   // cow
    {1, {290, 280}, Across(30), Bottom(880)},    // horse
    {2, {220, 170}, Across(510), Bottom(1085)},  // pig
    {3, {210, 180}, Across(40), Bottom(1105)},   // sheep
    {4, {140, 160}, Across(530), Bottom(508)},   // rooster
    {5, {130, 140}, Across(310), Bottom(1030)},  // duck
};
using Animals1ObjectsOrginizationActivity = BuiltInRoom<animals1>;

// The savanna.
inline constexpr Row animals2[] = {
    {0, {290, 440}, Across(30), Bottom(810)},    // giraffe
    {1, {330, 300}, Across(410), Bottom(780)},   // elephant
    {2, {250, 240}, Across(20), Bottom(1095)},   // zebra
    {3, {140, 220}, Across(600), Bottom(1030)},  // flamingo
    {4, {230, 180}, Across(350), Bottom(1040)},  // hippo
    {5, {190, 170}, Across(250), Down(110)},     // eagle
};
using Animals2ObjectsOrginizationActivity = BuiltInRoom<animals2>;

// The forest.
inline constexpr Row animals3[] = {
    {0, {250, 330}, Across(270), Bottom(860)},   // deer
    {1, {130, 160}, Across(160), Bottom(362)},   // owl
    {2, {140, 140}, Across(510), Bottom(502)},   // chipmunk
    {3, {160, 125}, Across(90), Bottom(1090)},   // hedgehog
    {4, {150, 170}, Across(80), Bottom(890)},    // rabbit
    {5, {230, 140}, Across(310), Bottom(1080)},  // badger
    {6, {170, 190}, Across(560), Bottom(950)},   // beaver
};
using Animals3ObjectsOrginizationActivity = BuiltInRoom<animals3>;

// The sea.
inline constexpr Row animals4[] = {
    {0, {380, 300}, Across(360), Down(130)},     // whale
    {1, {180, 150}, Across(110), Down(250)},     // fish
    {2, {160, 200}, Across(500), Down(520)},     // jellyfish
    {3, {260, 240}, Across(380), Bottom(1080)},  // octopus
    {4, {160, 135}, Across(160), Bottom(1105)},  // crab
    {5, {280, 280}, Uniform(10), Down(490)},     // dolphin
};
using Animals4ObjectsOrginizationActivity = BuiltInRoom<animals4>;

// The pole.
inline constexpr Row animals5[] = {
    {0, {160, 230}, Across(50), Bottom(1080)},   // reindeer
    {1, {220, 190}, Across(70), Bottom(665)},    // seal
    {2, {260, 270}, Across(450), Bottom(740)},   // orca
    {3, {340, 210}, Across(400), Bottom(1080)},  // polar bear
    {4, {170, 160}, Across(300), Down(190)},     // bird
    {5, {130, 150}, Across(245), Bottom(970)},   // hare
};
using Animals5ObjectsOrginizationActivity = BuiltInRoom<animals5>;

// The jungle.
inline constexpr Row animals6[] = {
    {0, {160, 200}, Across(510), Bottom(385)},   // parrot
    {1, {210, 210}, Across(140), Down(205)},     // sloth
    {2, {190, 200}, Across(130), Bottom(684)},   // monkey
    {3, {330, 250}, Across(410), Bottom(910)},   // tiger
    {4, {260, 260}, Across(50), Bottom(1080)},   // gorilla
    {5, {170, 170}, Across(410), Bottom(1110)},  // snake
};
using Animals6ObjectsOrginizationActivity = BuiltInRoom<animals6>;

}  // namespace game::rooms
