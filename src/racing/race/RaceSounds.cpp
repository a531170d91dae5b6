/*
 * Registers the child elements that have a file as sounds under their element names, and plays
 * background sounds from a separate group.
 */
#include "racing/race/RaceSounds.h"

#include "framework/base/sound/SoundsGroup.h"

namespace game {

RaceSounds::RaceSounds(const Xml& sounds, Needs& needs)
    : background_(needs.Sounds(sounds.child("bg_sounds_group"))) {
    for (const Xml& sound : sounds.children())
        if (sound.has("file")) sounds_[sound.name()] = needs.Sound(sound);
}

void RaceSounds::PlayBackgroundSound() { background_.PlayRandomSound(); }

}  // namespace game
