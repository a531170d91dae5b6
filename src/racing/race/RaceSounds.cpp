#include "racing/race/RaceSounds.h"

namespace game {

RaceSounds::RaceSounds(const Xml& sounds, SoundMngr& soundMngr)
    : soundMngr_(soundMngr), soundSceneId_(soundMngr.NewVirtalSceneId()) {
    for (const Xml& sound : sounds.children()) {
        if (sound.name() == "bg_sounds_group")
            background_ = std::make_unique<SoundsGroup>(sound, soundMngr, soundSceneId_);
        else
            sounds_[sound.name()] = soundMngr.AddXmlSound(sound, soundSceneId_);
    }
}

void RaceSounds::Play(const std::string& name) {
    if (const auto sound = sounds_.find(name); sound != sounds_.end()) soundMngr_.PlaySound(sound->second);
}

void RaceSounds::PlayBackgroundSound() {
    if (background_) background_->PlayRandomSound();
}

}  // namespace game
