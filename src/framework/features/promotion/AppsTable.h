#pragma once

#include <array>
#include <string_view>

#include "framework/features/promotion/VelnorAppInfo.h"

/// The house's apps. These rows are invented, with ids that no real app has: they are replaced before a
/// release. An app's number is its place, under which phones store its weight: whoever moves a row raises
/// VelnorApps::CURR_VERSION.
namespace game::catalogue {

using enum AppRow::Pictures;
inline constexpr unsigned MEMORY = VelnorAppInfo::APP_MEMORY_CATEGORY,
                          SLIDE = VelnorAppInfo::APP_SLIDE_PUZZLE_CATEGORY,
                          JIGSAW = VelnorAppInfo::APP_JIGSAW_PUZZLE_CATEGORY,
                          COLORING = VelnorAppInfo::APP_COLORING_CATEGORY,
                          DRESSING = VelnorAppInfo::APP_DRESSING_CATEGORY,
                          PREFER_FREE = VelnorAppInfo::APP_ATTRIBUTE_PREFER_FREE_APP;

// Name; Android free, paid; iOS free, paid; pictures; category; a third Android id; attributes.
// clang-format off
inline constexpr std::array<AppRow, 98> ROWS = {{
    // Memory games
    {"FOX_MEMORY", "com.example.foxmemory", "com.example.foxmemory.full", "9900000001", "9900000002", ICON | POSTER | BANNERS, MEMORY, "com.example.foxmemory.pro"},
    {"OWL_MEMORY", "com.example.owlmemory", "com.example.owlmemory.full", "", "", ICON | POSTER, MEMORY},
    {"PANDA_MEMORY", "com.example.pandamemory", "com.example.pandamemory.full", "9900000003", "9900000004", ICON | POSTER | BANNERS, MEMORY, "com.example.pandamemory.pro", PREFER_FREE},
    {"LION_MEMORY", "com.example.lionmemory", "", "", "9900000005", ICON | POSTER, MEMORY, "com.example.lionmemory.pro"},
    {"FROG_MEMORY", "com.example.frogmemory", "com.example.frogmemory.full", "", "", ICON | POSTER, MEMORY},
    {"STRAWBERRY_MEMORY", "com.example.strawberrymemory", "com.example.strawberrymemory.full", "", "", ICON, MEMORY},
    {"ROCKET_MEMORY", "com.example.rocketmemory", "com.example.rocketmemory.full", "", "9900000006", ICON | POSTER, MEMORY},
    {"DOLPHIN_MEMORY", "com.example.dolphinmemory", "", "", "", ICON | POSTER, MEMORY},
    {"BUTTERFLY_MEMORY", "com.example.butterflymemory", "", "9900000007", "", ICON | POSTER | BANNERS, MEMORY},
    {"TRACTOR_MEMORY", "com.example.tractormemory", "", "", "", ICON | POSTER, MEMORY},
    {"PENGUIN_MEMORY", "", "com.example.penguinmemory.full", "", "", ICON, MEMORY},
    {"CUPCAKE_MEMORY", "com.example.cupcakememory", "", "", "9900000008", ICON | POSTER, MEMORY},
    // Slide puzzles
    {"TURTLE_SLIDE", "com.example.turtleslide", "com.example.turtleslide.full", "9900000009", "9900000010", ICON | POSTER | BANNERS, SLIDE},
    {"GIRAFFE_SLIDE", "com.example.giraffeslide", "", "", "", ICON, SLIDE},
    {"HELICOPTER_SLIDE", "com.example.helicopterslide", "", "", "9900000011", ICON | POSTER, SLIDE},
    {"OCTOPUS_SLIDE", "com.example.octopusslide", "com.example.octopusslide.full", "", "", ICON | POSTER, SLIDE},
    {"ZEBRA_SLIDE", "com.example.zebraslide", "", "9900000012", "", ICON | POSTER | BANNERS, SLIDE, "com.example.zebraslide.pro"},
    {"SAILBOAT_SLIDE", "com.example.sailboatslide", "", "", "", ICON | POSTER, SLIDE},
    {"KOALA_SLIDE", "com.example.koalaslide", "", "", "", ICON, SLIDE},
    {"PARROT_SLIDE", "com.example.parrotslide", "com.example.parrotslide.full", "", "9900000013", ICON | POSTER, SLIDE},
    {"SNOWMAN_SLIDE", "com.example.snowmanslide", "com.example.snowmanslide.full", "", "", ICON | POSTER, SLIDE},
    // Jigsaw puzzles
    {"ELEPHANT_JIGSAW", "com.example.elephantjigsaw", "", "", "", ICON, JIGSAW},
    {"DINO_JIGSAW", "com.example.dinojigsaw", "com.example.dinojigsaw.full", "9900000014", "9900000015", ICON | POSTER | BANNERS, JIGSAW, "", PREFER_FREE},
    {"CASTLE_JIGSAW", "com.example.castlejigsaw", "", "", "", ICON, JIGSAW},
    {"HORSE_JIGSAW", "com.example.horsejigsaw", "com.example.horsejigsaw.full", "9900000016", "", ICON | POSTER | BANNERS, JIGSAW, "", PREFER_FREE},
    {"WHALE_JIGSAW", "com.example.whalejigsaw", "com.example.whalejigsaw.full", "", "", ICON | POSTER, JIGSAW},
    {"TRAIN_JIGSAW", "com.example.trainjigsaw", "com.example.trainjigsaw.full", "", "", ICON, JIGSAW},
    {"TIGER_JIGSAW", "", "com.example.tigerjigsaw.full", "", "9900000017", ICON | POSTER, JIGSAW, "com.example.tigerjigsaw.pro"},
    {"COW_JIGSAW", "com.example.cowjigsaw", "", "", "", ICON | POSTER, JIGSAW},
    {"UNICORN_JIGSAW", "com.example.unicornjigsaw", "com.example.unicornjigsaw.full", "9900000018", "9900000019", ICON | POSTER | BANNERS, JIGSAW, "", PREFER_FREE},
    {"DRAGON_JIGSAW", "com.example.dragonjigsaw", "", "", "", ICON | POSTER, JIGSAW},
    {"CLASSIC_JIGSAW", "com.example.classicjigsaw", "com.example.classicjigsaw.full", "", "", ICON, JIGSAW},
    // Colouring
    {"CRAYON_COLORING", "com.example.crayoncoloring", "com.example.crayoncoloring.full", "9900000020", "9900000021", ICON | POSTER | BANNERS, COLORING},
    {"RAINBOW_COLORING", "com.example.rainbowcoloring", "com.example.rainbowcoloring.full", "9900000022", "", ICON | POSTER | BANNERS, COLORING, "com.example.rainbowcoloring.pro"},
    {"FISH_COLORING", "com.example.fishcoloring", "", "", "", ICON, COLORING},
    {"FLOWER_COLORING", "com.example.flowercoloring", "", "", "9900000023", ICON | POSTER, COLORING},
    {"CAR_COLORING", "com.example.carcoloring", "", "", "", ICON | POSTER, COLORING},
    {"CAT_COLORING", "com.example.catcoloring", "", "", "", ICON, COLORING},
    {"DOG_COLORING", "com.example.dogcoloring", "com.example.dogcoloring.full", "", "", ICON | POSTER, COLORING},
    {"PEACOCK_COLORING", "com.example.peacockcoloring", "", "", "", ICON, COLORING},
    {"PALETTE_COLORING", "", "com.example.palettecoloring.full", "9900000024", "", ICON | POSTER | BANNERS, COLORING, "com.example.palettecoloring.pro"},
    {"MERMAID_COLORING", "com.example.mermaidcoloring", "com.example.mermaidcoloring.full", "", "", ICON | POSTER, COLORING},
    {"LADYBUG_COLORING", "com.example.ladybugcoloring", "", "", "", ICON, COLORING},
    // Dressing
    {"PARTY_DRESSING", "com.example.partydressing", "com.example.partydressing.full", "9900000025", "9900000026", ICON | POSTER | BANNERS, DRESSING, "com.example.partydressing.pro"},
    {"PRINCESS_DRESSING", "com.example.princessdressing", "com.example.princessdressing.full", "9900000027", "", ICON | POSTER | BANNERS, DRESSING},
    {"FAIRY_DRESSING", "com.example.fairydressing", "com.example.fairydressing.full", "", "", ICON, DRESSING},
    {"HAT_DRESSING", "com.example.hatdressing", "", "", "", ICON | POSTER, DRESSING},
    {"BALLET_DRESSING", "com.example.balletdressing", "com.example.balletdressing.full", "", "", ICON, DRESSING},
    {"CROWN_DRESSING", "com.example.crowndressing", "", "9900000028", "", ICON | POSTER | BANNERS, DRESSING},
    {"WINTER_DRESSING", "com.example.winterdressing", "", "", "", ICON | POSTER, DRESSING},
    {"RIBBON_DRESSING", "", "com.example.ribbondressing.full", "", "", ICON, DRESSING},
    // The preschool series
    {"TEDDY_PRESCHOOL", "com.example.teddypreschool", "com.example.teddypreschool.full", "9900000029", "", ICON | POSTER | BANNERS},
    {"APPLE_PRESCHOOL", "com.example.applepreschool", "com.example.applepreschool.full", "", "", ICON | POSTER},
    {"BALLOON_PRESCHOOL", "com.example.balloonpreschool", "com.example.balloonpreschool.full", "9900000030", "", ICON | POSTER | BANNERS},
    {"DRUM_PRESCHOOL", "com.example.drumpreschool", "", "", "", ICON | POSTER},
    {"KITE_PRESCHOOL", "com.example.kitepreschool", "", "", "", ICON},
    {"BUS_PRESCHOOL", "com.example.buspreschool", "com.example.buspreschool.full", "", "9900000031", ICON | POSTER},
    {"BACKPACK_PRESCHOOL", "com.example.backpackpreschool", "", "", "", ICON | POSTER},
    {"CHICK_PRESCHOOL", "com.example.chickpreschool", "", "", "", ICON},
    // The math series
    {"ABACUS_MATH", "com.example.abacusmath", "com.example.abacusmath.full", "9900000032", "9900000033", ICON | POSTER | BANNERS},
    {"DICE_MATH", "", "com.example.dicemath.full", "", "", ICON | POSTER},
    {"CLOCK_MATH", "com.example.clockmath", "com.example.clockmath.full", "9900000034", "", ICON | POSTER | BANNERS, 0, "com.example.clockmath.pro"},
    {"RULER_MATH", "com.example.rulermath", "com.example.rulermath.full", "", "", ICON | POSTER},
    {"SCALES_MATH", "com.example.scalesmath", "com.example.scalesmath.full", "", "", ICON},
    {"PIZZA_MATH", "com.example.pizzamath", "", "", "9900000035", ICON | POSTER, 0, "com.example.pizzamath.pro"},
    {"COIN_MATH", "", "com.example.coinmath.full", "", "", ICON | POSTER},
    {"CHERRIES_MATH", "com.example.cherriesmath", "com.example.cherriesmath.full", "", "", ICON},
    // The learning series
    {"BOOKS_LEARNING", "com.example.bookslearning", "", "", "9900000036", ICON | POSTER},
    {"GLOBE_LEARNING", "com.example.globelearning", "", "", "", ICON | POSTER},
    {"PLANET_LEARNING", "com.example.planetlearning", "com.example.planetlearning.full", "9900000037", "", ICON | POSTER | BANNERS},
    {"PENCIL_LEARNING", "", "com.example.pencillearning.full", "", "", ICON | POSTER},
    {"MICROSCOPE_LEARNING", "com.example.microscopelearning", "", "", "", ICON},
    {"PIANO_LEARNING", "com.example.pianolearning", "", "", "9900000038", ICON | POSTER},
    {"WEATHER_LEARNING", "com.example.weatherlearning", "", "", "", ICON | POSTER},
    {"GARDEN_LEARNING", "com.example.gardenlearning", "", "", "", ICON},
    {"MAGNET_LEARNING", "com.example.magnetlearning", "com.example.magnetlearning.full", "", "9900000039", ICON | POSTER},
    // Toddler puzzles
    {"DUCK_TODDLER", "com.example.ducktoddler", "com.example.ducktoddler.full", "9900000040", "9900000041", ICON | POSTER | BANNERS},
    {"RABBIT_TODDLER", "com.example.rabbittoddler", "com.example.rabbittoddler.full", "9900000042", "", ICON | POSTER | BANNERS},
    {"PIG_TODDLER", "com.example.pigtoddler", "", "", "", ICON | POSTER},
    {"SHEEP_TODDLER", "com.example.sheeptoddler", "", "", "", ICON},
    {"SNAIL_TODDLER", "com.example.snailtoddler", "com.example.snailtoddler.full", "", "9900000043", ICON | POSTER},
    {"BEE_TODDLER", "com.example.beetoddler", "com.example.beetoddler.full", "", "", ICON | POSTER},
    {"HEDGEHOG_TODDLER", "com.example.hedgehogtoddler", "com.example.hedgehogtoddler.full", "", "", ICON},
    {"CRAB_TODDLER", "", "com.example.crabtoddler.full", "", "", ICON | POSTER},
    // The others
    {"BAKERY_GAME", "com.example.bakerygame", "com.example.bakerygame.full", "9900000044", "", ICON | POSTER | BANNERS, 0, "com.example.bakerygame.pro"},
    {"ICECREAM_GAME", "com.example.icecreamgame", "", "9900000045", "", ICON | POSTER | BANNERS},
    {"DENTIST_GAME", "com.example.dentistgame", "", "", "", ICON | POSTER},
    {"FIREFIGHTER_GAME", "com.example.firefightergame", "com.example.firefightergame.full", "", "", ICON},
    {"SOCCER_GAME", "com.example.soccergame", "", "", "9900000046", ICON | POSTER, 0, "com.example.soccergame.pro"},
    {"CIRCUS_GAME", "com.example.circusgame", "", "", "", ICON | POSTER},
    {"ROBOT_GAME", "", "com.example.robotgame.full", "", "", ICON},
    {"CAMPING_GAME", "com.example.campinggame", "", "", "", ICON | POSTER},
    {"GUITAR_GAME", "com.example.guitargame", "", "", "", ICON},
    {"BATH_GAME", "com.example.bathgame", "com.example.bathgame.full", "9900000047", "", ICON | POSTER | BANNERS},
    {"AIRPLANE_GAME", "com.example.airplanegame", "", "", "", ICON | POSTER},
    {"BOWLING_GAME", "", "", "9900000048", "", ICON},
    {"LULLABY_GAME", "com.example.lullabygame", "", "", "", 0},
    {"DASHWAY", "com.example.dashway", "", "9900000049", "", 0},
}};
// clang-format on

/// An app's number by its name. A name that is not in the table doesn't compile.
struct Number {
    consteval Number(const char* name) {
        while (ROWS.at(value).name != name) ++value;
    }
    constexpr operator unsigned() const { return value; }

    unsigned value = 0;
};

}  // namespace game::catalogue
