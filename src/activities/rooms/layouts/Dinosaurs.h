#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

// The jungle.
inline constexpr Row dino1[] = {
    {0, {455, 350}, Right(5), Down(525)},    // stegosaurus
    {1, {392, 222}, Across(0), Down(890)},   // triceratops
    {2, {263, 227}, Right(5), Down(900)},    // hatchling
    {3, {235, 218}, Across(60), Down(600)},  // t-rex
    {4, {405, 185}, Across(160), Down(50)},  // flyer
};
using Dino1ObjectsOrginizationActivity = BuiltInRoom<dino1>;

// The volcano.
inline constexpr Row dino2[] = {
    {0, {340, 340}, Right(20), Bottom(930)},     // t-rex
    {1, {360, 204}, Across(20), Bottom(1100)},   // triceratops
    {2, {300, 137}, Across(450), Down(70)},      // flyer
    {3, {240, 280}, Across(20), Bottom(820)},    // palm
    {4, {100, 125}, Across(560), Bottom(1095)},  // egg
};
using Dino2ObjectsOrginizationActivity = BuiltInRoom<dino2>;

// The lake.
inline constexpr Row dino3[] = {
    {0, {360, 260}, Across(380), Bottom(780)},   // swimmer
    {1, {340, 360}, Across(10), Bottom(1040)},   // sauropod
    {2, {340, 155}, Across(200), Down(130)},     // flyer
    {3, {170, 120}, Across(560), Bottom(1050)},  // turtle
    {4, {150, 160}, Across(380), Bottom(1105)},  // dodo
};
using Dino3ObjectsOrginizationActivity = BuiltInRoom<dino3>;

// The desert.
inline constexpr Row dino4[] = {
    {0, {350, 198}, Across(390), Bottom(790)},   // triceratops
    {1, {170, 250}, Across(70), Bottom(730)},    // cactus
    {2, {310, 310}, Across(30), Bottom(1090)},   // t-rex
    {3, {120, 120}, Across(390), Bottom(980)},   // bone
    {4, {150, 150}, Across(560), Bottom(1090)},  // lizard
    {5, {310, 142}, Across(130), Down(170)},     // flyer
};
using Dino4ObjectsOrginizationActivity = BuiltInRoom<dino4>;

// The cave.
inline constexpr Row dino5[] = {
    {0, {200, 140}, Across(470), Down(230)},     // bat
    {1, {350, 269}, Across(400), Bottom(870)},   // stegosaurus
    {2, {210, 181}, Across(70), Bottom(835)},    // hatchling
    {3, {290, 241}, Across(60), Bottom(1100)},   // mammoth
    {4, {130, 160}, Across(490), Bottom(1065)},  // fire
};
using Dino5ObjectsOrginizationActivity = BuiltInRoom<dino5>;

// The ice.
inline constexpr Row dino6[] = {
    {0, {380, 350}, Right(20), Bottom(890)},     // mammoth
    {1, {190, 200}, Across(90), Bottom(790)},    // dodo
    {2, {170, 230}, Across(60), Bottom(1090)},   // snowman
    {3, {220, 190}, Across(330), Bottom(1110)},  // hatchling
    {4, {320, 146}, Across(230), Down(150)},     // flyer
};
using Dino6ObjectsOrginizationActivity = BuiltInRoom<dino6>;

// The night.
inline constexpr Row dino7[] = {
    {0, {460, 480}, BeyondRight(0.1), Bottom(950)},  // sauropod
    {1, {190, 190}, Across(190), Down(150)},         // moon
    {2, {370, 210}, Across(40), Bottom(1105)},       // triceratops
    {3, {200, 173}, Across(70), Bottom(850)},        // hatchling
};
using Dino7ObjectsOrginizationActivity = BuiltInRoom<dino7>;

// The nest.
inline constexpr Row dino8[] = {
    {0, {380, 400}, Across(20), Bottom(770)},   // sauropod
    {1, {240, 207}, Centred(), Bottom(1000)},   // hatchling
    {2, {115, 145}, Across(135), Bottom(985)},  // egg
    {3, {130, 150}, Across(515), Bottom(990)},  // dodo
    {4, {290, 132}, Across(440), Down(150)},    // flyer
    {5, {250, 250}, Across(480), Bottom(760)},  // t-rex
};
using Dino8ObjectsOrginizationActivity = BuiltInRoom<dino8>;

// The shore.
inline constexpr Row dino9[] = {
    {0, {400, 289}, Across(30), Bottom(720)},    // swimmer
    {1, {290, 380}, Right(5), Bottom(910)},      // palm
    {2, {380, 292}, Across(100), Bottom(1105)},  // stegosaurus
    {3, {360, 164}, Across(350), Down(110)},     // flyer
};
using Dino9ObjectsOrginizationActivity = BuiltInRoom<dino9>;

}  // namespace game::rooms
