#pragma once

#include <array>

#include "framework/stage/needs/Needs.h"

namespace game::honey_levels {

/// The pictures, sounds and clocks that all pieces of the game share.
struct Supplies {
    Supplies(Needs& needs, const std::string& folder, Clock& playClock, Clock& showClock);

    // New ones that take no touches; their sizes are in design units.
    ClipPtr MakeClip(std::string_view prefix, Point size) const;
    ImagePtr MakeImage(std::string_view name, Point size) const;

    Clock& play;  // crossings and falls: stands while anything holds the game
    Clock& show;  // wings and effects: goes on

    const NeededSheet sheet;
    const NeededSound buzz, drop, bong, explosion, flyDown, flyOnAir, countdown, levelStart;
    const std::array<NeededSound, 3> smashes;
};

}  // namespace game::honey_levels
