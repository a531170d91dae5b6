#pragma once

#include <array>

#include "framework/base/sound/HeldSound.h"
#include "framework/stage/needs/Needs.h"

namespace game::frog {

/// The pictures and sounds that all pieces of the game share.
struct Supplies {
    Supplies(Needs& needs, const Xml& entry);

    const std::string folder;
    const NeededSheet sheet;
    const NeededSound explosion, voice, tornado, collision, miss;
    const std::array<NeededSound, 2> pains;
    const std::array<NeededSound, 3> licks;
    SoundsGroupInterface& failSounds;

    /// They must not outlast the visit.
    struct {
        HeldSound success, gameOver, collision;
    } longSounds;
};

}  // namespace game::frog
