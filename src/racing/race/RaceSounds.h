#pragma once

#include "framework/sound/SoundMngr.h"

namespace game {

/// The sounds of a race, by the names of their elements.
class RaceSounds {
public:
    explicit RaceSounds(const Xml& sounds, SoundMngr& soundMngr);

    void Load(Scope& scope, std::function<void()> onLoadComplete) {
        soundMngr_.LoadSounds(scope, soundSceneId_, std::move(onLoadComplete));
    }
    void Unload() { soundMngr_.UnloadSounds(soundSceneId_); }

    void Play(const std::string& name);
    void PlayBackgroundSound();  // one of them, by chance

private:
    SoundMngr& soundMngr_;
    const unsigned soundSceneId_;
    std::map<std::string, unsigned> sounds_;
    std::unique_ptr<SoundsGroup> background_;
};

}  // namespace game
