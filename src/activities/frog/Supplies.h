#pragma once

#include <array>

#include "framework/stage/needs/Needs.h"

namespace game::frog {

/// The pictures and sounds that all pieces of the game share.
struct Supplies {
    Supplies(Needs& needs, const Xml& entry);

    void StopLongSounds();

    const std::string folder;
    const NeededSheet sheet;
    const NeededSound explosion, voice, tornado, collision, miss;
    const std::array<NeededSound, 2> pains;
    const std::array<NeededSound, 3> licks;
    SoundsGroupInterface& failSounds;

    ChannelPtr successSound, gameOverSound, collisionSound, tornadoSound;  // must not outlast the visit
};

}  // namespace game::frog
