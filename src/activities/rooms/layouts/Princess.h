#pragma once

#include "activities/rooms/BuiltInRoom.h"

namespace game::rooms {

/// The dressing room, where all depends on the board at the right edge: no table can tell it.
struct DressingRoom {};
Arrangement Arrange(DressingRoom, const Screen& screen);
inline constexpr DressingRoom princess1;
using Princess1ObjectsOrginizationActivity = BuiltInRoom<princess1>;

// The bedroom.
inline constexpr Row princess2[] = {
    {"bed_23", {220, 200}, Right(16), Bottom(890)},           // chest of drawers
    {"bed_24", {500, 560}, Across(10), Bottom(930)},          // bed
    {"bed_25", {240, 50}, Right(10), Down(400)},              // shelf
    {0, {125, 155}, In("bed_24", 0.17), On("bed_24", 0.68)},  // teddy
    {1, {140, 140}, Uniform(340), Down(130)},                 // picture
    {2, {135, 135}, In("bed_24", 0.54), On("bed_24", 0.69)},  // cat
    {3, {95, 110}, In("bed_23", 0, 10), On("bed_23")},        // clock
    {4, {100, 160}, In("bed_23", 0, 112), On("bed_23")},      // lamp
    {5, {110, 110}, In("bed_25", 0.03), On("bed_25", 0.1)},   // books
    {6, {110, 105}, In("bed_25", 0.51), On("bed_25", 0.06)},  // crown
    {7, {110, 130}, Across(60), Bottom(1105)},                // ballet shoes
    {8, {190, 190}, Across(550), Bottom(1110)},               // horse
    {9, {160, 160}, Across(280), Bottom(1090)},               // poodle
};
using Princess2ObjectsOrginizationActivity = BuiltInRoom<princess2>;

// The music room.
inline constexpr Row princess4[] = {
    {"rom_27", {370, 300}, Across(30), Bottom(860)},                  // piano
    {"rom_28", {370, 50}, Right(14), Down(330)},                      // shelf
    {"rom_29", {768, 170, Extent::across}, Across(0), Bottom(1115)},  // carpet
    {0, {260, 330}, Across(470), Bottom(870)},                        // harp
    {1, {160, 160}, Across(40), Down(180)},                           // violin
    {2, {130, 120}, Across(225), Down(170)},                          // horn
    {3, {70, 120}, In("rom_27", 0.06), On("rom_27", 0.01)},           // candle
    {4, {110, 110}, In("rom_27", 0.33), On("rom_27", 0, -50)},        // notes
    {5, {105, 110}, In("rom_27", 0.67), On("rom_27", 0.02)},          // bell
    {6, {120, 115}, In("rom_28", 0.02), On("rom_28", 0.1)},           // trumpet
    {7, {110, 115}, In("rom_28", 0.38), On("rom_28", 0.1)},           // maracas
    {8, {100, 125}, In("rom_28", 0.71), On("rom_28", 0.16)},          // parrot
    {9, {150, 150}, Across(30), On("rom_29", 0.72)},                  // drum
    {10, {160, 150}, Across(215), On("rom_29", 0.72)},                // accordion
    {11, {160, 180}, Across(405), On("rom_29", 0.75)},                // saxophone
    {12, {120, 170}, Across(605), On("rom_29", 0.75)},                // long drum
};
using Princess4ObjectsOrginizationActivity = BuiltInRoom<princess4>;

// The tea salon.
inline constexpr Row princess5[] = {
    {"sln_25", {560, 300}, Centred(), Bottom(1010)},          // table
    {"sln_26", {300, 310}, Across(24), Down(160)},            // shelves
    {0, {160, 135}, In("sln_25", 0.04), On("sln_25", 0.19)},  // teapot
    {1, {125, 125}, In("sln_25", 0.71), On("sln_25", 0.19)},  // cup
    {2, {100, 115}, In("sln_26", 0.1), On("sln_26", 0.51)},   // cupcake
    {3, {110, 115}, In("sln_26", 0.53), On("sln_26", 0.51)},  // honey
    {4, {115, 110}, In("sln_26", 0.09), On("sln_26", 0.95)},  // piece of cake
    {5, {115, 105}, In("sln_26", 0.53), On("sln_26", 0.95)},  // croissant
    {6, {140, 140}, Across(595), Down(70)},                   // picture
    {7, {115, 115}, Across(14), Across(550)},                 // clock
    {8, {220, 220}, Across(345), Down(0)},                    // chandelier
    {9, {170, 185}, Centred(), On("sln_25", 0.2)},            // cake
    {10, {140, 140}, Across(40), Bottom(1115)},               // cat
    {11, {120, 125}, Across(610), Bottom(1115)},              // present
};
using Princess5ObjectsOrginizationActivity = BuiltInRoom<princess5>;

// The bathroom.
inline constexpr Row princess6[] = {
    {"bth_25", {460, 290}, Across(20), Bottom(965)},              // tub
    {"bth_26", {240, 300}, Right(20), Bottom(910)},               // washstand
    {"bth_27", {410, 50}, Across(30), Down(330)},                 // shelf
    {"bth_28", {400, 110}, Centred(), Bottom(1110)},              // mat
    {0, {115, 115}, In("bth_25", 0.2), On("bth_25", 0.19)},       // duckling
    {1, {120, 140}, In("bth_25", 0.58), On("bth_25", 0.18)},      // boat
    {2, {135, 135}, In("bth_25", 0.34), On("bth_25", 0, -115)},   // bubbles
    {3, {75, 130}, In("bth_27", 0.06), On("bth_27", 0.06)},       // lotion
    {4, {120, 100}, In("bth_27", 0.3), On("bth_27", 0.12)},       // soap
    {5, {120, 95}, In("bth_27", 0.65), On("bth_27", 0.12)},       // sponge
    {6, {170, 230}, In("bth_26", 0, 35), On("bth_26", 0, -110)},  // mirror
    {7, {72, 133}, In("bth_26", 0, 4), On("bth_26", 0.17)},       // perfume
    {8, {66, 125}, In("bth_26", 0, 168), On("bth_26", 0.17)},     // toothbrush
    {9, {140, 115}, In("bth_28", 0.32), On("bth_28", 0.8)},       // sandal
    {10, {140, 140}, Across(610), Bottom(1110)},                  // basket
    {11, {110, 120}, Across(40), Bottom(1110)},                   // paper
};
using Princess6ObjectsOrginizationActivity = BuiltInRoom<princess6>;

// The boutique.
inline constexpr Row princess7[] = {
    {"btm_41", {728, 560}, Centred(), Bottom(720)},                        // shelves
    {"btm_42", {748, 350}, Centred(), Bottom(1115)},                       // clothes rail
    {0, {118, 120}, In("btm_41", 34. / 728), On("btm_41", 210. / 560)},    // crown
    {1, {124, 120}, In("btm_41", 167. / 728), On("btm_41", 210. / 560)},   // straw hat
    {2, {118, 120}, In("btm_41", 305. / 728), On("btm_41", 210. / 560)},   // bow
    {3, {118, 120}, In("btm_41", 440. / 728), On("btm_41", 210. / 560)},   // top hat
    {4, {118, 120}, In("btm_41", 576. / 728), On("btm_41", 210. / 560)},   // sunglasses
    {5, {118, 120}, In("btm_41", 34. / 728), On("btm_41", 370. / 560)},    // handbag
    {6, {118, 120}, In("btm_41", 170. / 728), On("btm_41", 370. / 560)},   // ring
    {7, {128, 120}, In("btm_41", 300. / 728), On("btm_41", 370. / 560)},   // fan
    {8, {118, 120}, In("btm_41", 440. / 728), On("btm_41", 370. / 560)},   // lipstick
    {9, {112, 120}, In("btm_41", 579. / 728), On("btm_41", 370. / 560)},   // purse
    {10, {118, 120}, In("btm_41", 34. / 728), On("btm_41", 530. / 560)},   // shoe
    {11, {118, 125}, In("btm_41", 170. / 728), On("btm_41", 530. / 560)},  // boot
    {12, {118, 125}, In("btm_41", 305. / 728), On("btm_41", 530. / 560)},  // perfume
    {13, {118, 125}, In("btm_41", 440. / 728), On("btm_41", 530. / 560)},  // ballet shoes
    {14, {112, 120}, In("btm_41", 579. / 728), On("btm_41", 530. / 560)},  // present
    {15, {134, 266}, In("btm_42", 30. / 748), In("btm_42", 0.02)},         // gown
    {16, {134, 190}, In("btm_42", 168. / 748), In("btm_42", 0.02)},        // kimono
    {17, {134, 195}, In("btm_42", 307. / 748), In("btm_42", 0.02)},        // party dress
    {18, {134, 190}, In("btm_42", 446. / 748), In("btm_42", 0.02)},        // coat
    {19, {134, 190}, In("btm_42", 584. / 748), In("btm_42", 0.02)},        // summer dress
};
using Princess7ObjectsOrginizationActivity = BuiltInRoom<princess7>;

// The nursery.
inline constexpr Row princess8[] = {
    {"bed_24", {439, 328}, Uniform(160), Uniform(410)},        // castle of shelves
    {"bed_25", {380, 300}, Across(30), Bottom(1100)},          // cradle
    {"bed_23", {260, 170}, Right(24), Bottom(1075)},           // toy chest
    {0, {100, 115}, In("bed_24", 0.08), On("bed_24", 0.54)},   // dolls
    {1, {120, 120}, In("bed_24", 0.36), On("bed_24", 0.54)},   // unicorn
    {2, {110, 110}, In("bed_24", 0.67), On("bed_24", 0.54)},   // bottle
    {3, {125, 112}, In("bed_24", 0.07), On("bed_24", 0.955)},  // locomotive
    {4, {110, 110}, In("bed_24", 0.39), On("bed_24", 0.955)},  // chick
    {5, {110, 110}, In("bed_24", 0.67), On("bed_24", 0.955)},  // books
    {6, {125, 150}, In("bed_25", 0.45), On("bed_25", 0.5)},    // teddy
    {7, {115, 130}, In("bed_23", 0.03), On("bed_23", 0.03)},   // rabbit
    {8, {115, 115}, In("bed_23", 0.52), On("bed_23", 0.03)},   // drum
    {9, {115, 180}, Across(630), Down(330)},                   // balloon
    {10, {300, 300}, Centred(), Down(0)},                      // mobile
};
using Princess8ObjectsOrginizationActivity = BuiltInRoom<princess8>;

}  // namespace game::rooms
