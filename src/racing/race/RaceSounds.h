#pragma once

#include "framework/stage/needs/Needs.h"

namespace game {

/// The sounds of a race, by the names of their elements.
class RaceSounds {
public:
    RaceSounds(const Xml& sounds, Needs& needs);

    void Play(const std::string& name) { sounds_[name].Play(); }
    void PlayBackgroundSound();  // one of them, by chance

private:
    std::map<std::string, NeededSound> sounds_;
    SoundsGroup& background_;
};

}  // namespace game
