#pragma once

#include "framework/stage/animation/FireworkAnimation.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// Those that all share. A game that brings its own, by a `firework_animation` in its element, puts them in
/// their place.
inline NeededFireworks GameFireworks(Needs& needs, const Xml& own) {
    if (own) FireworkAnimation::Create(own);
    return needs.Fireworks();
}

}  // namespace game
