#include "framework/base/sound/SoundsGroup.h"

#include "framework/base/sound/SoundMngr.h"
#include "framework/base/utils/Random.h"

namespace game {

SoundsGroup::SoundsGroup(const Xml& xml, SoundMngr& soundMngr, unsigned soundSceneId)
    : soundMngr_(soundMngr) {
    for (const Xml& sound : xml.children("sound")) {
        sounds_.push_back(soundMngr.AddXmlSound(sound, soundSceneId));
    }
}

ChannelPtr SoundsGroup::PlayRandomSound(bool endless) {
    return soundMngr_.PlaySound(RandomSoundIndex(), endless);
}

ChannelPtr SoundsGroup::PlaySound(unsigned position, bool endless) {
    return position < sounds_.size() ? soundMngr_.PlaySound(sounds_[position], endless) : nullptr;
}

ChannelPtr SoundsGroup::PlayRandomLoop(Scope& scope) {
    return soundMngr_.PlayLoop(scope, RandomSoundIndex());
}

unsigned SoundsGroup::RandomSoundIndex() const {
    return sounds_.empty() ? 0 : sounds_[Utils::RandomIndex(sounds_.size())];
}

SoundPtr SoundsGroup::RandomSound() const { return soundMngr_.GetSound(RandomSoundIndex()); }

SoundsFolder::SoundsFolder(unsigned soundSceneId, const Xml& xml, SoundMngr& soundMngr)
    : SoundsGroup(soundMngr) {
    const unsigned count = xml.natural("num_sounds");
    if (count == 0 || count == NONE) throw Error("Invalid num sounds in " + xml.name());
    const unsigned first = xml.natural("start_index");
    for (unsigned i = first; i < first + count; ++i) {
        sounds_.push_back(soundMngr.AddSound(
            xml.attribute("folder") + "/" + xml.attribute("prefix") + std::to_string(i) + ".mp3",
            soundSceneId, xml.number("volume")));
    }
}

}  // namespace game
