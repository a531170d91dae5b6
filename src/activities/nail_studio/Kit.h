#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "framework/features/activity/PhaseGuard.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/stage/needs/Needs.h"

namespace game::nail_studio {

/// A bottle of the colours strip.
struct Colour {
    std::string name;     // of its picture, and in the price list
    unsigned code = 0;    // 0xAARRGGBB; without alpha it erases
    std::string pattern;  // a stamp of its own instead of the code; "": none
};

/// What the salon and the nail editor work with.
struct Kit {
    Kit(Needs& needs, const Xml& entry, PhaseGuard guard);

    const PhaseGuard orGiveUp;
    const std::string folder;
    const NeededSheet assets, hand, patternsStickers;
    const NeededSound sharpSound;
    const std::array<NeededSound, 4> brushSounds;  // played in turn
    ParticleAnimator& sharpeningParticle;
    const std::vector<Colour> colours;  // two at least
    ItemsCostManager costs;
};

}  // namespace game::nail_studio
