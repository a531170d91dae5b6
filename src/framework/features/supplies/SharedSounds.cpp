#include "framework/features/supplies/SharedSounds.h"

#include "framework/base/utils/Random.h"

namespace game {

SharedSounds::SharedSounds(const Xml& gameUtils, SoundMngr& soundMngr)
    : soundMngr_(soundMngr), soundSceneId_(soundMngr.NewVirtalSceneId()) {
    correctDrop = AddGroup(gameUtils.child("correct_drop_sounds_group"));
    incorrectDrop = AddGroup(gameUtils.child("incorrect_drop_sounds_group"));
    correctAnswer = AddGroup(gameUtils.child("correct_answer_sounds_group"));
    incorrectAnswer = AddGroup(gameUtils.child("incorrect_answer_sounds_group"));
    if (const Xml sound = gameUtils.child("firework_animation").child("fireworks_bg_sound"))
        fireworks = soundMngr_.AddXmlSound(sound, soundSceneId_);
    bubble = AddFile(gameUtils.child("bubbles"), "sound");
    coins = AddFile(gameUtils.child("coins"), "sound");
    coinsDecrease = AddFile(gameUtils.child("coins"), "decrease_sound");
    for (const Xml& sound : gameUtils.child("sounds").children("sound"))
        named_[sound.attribute("name")] = soundMngr_.AddXmlSound(sound, soundSceneId_);
}

std::unique_ptr<SoundsGroup> SharedSounds::AddGroup(const Xml& group) {
    return group ? std::make_unique<SoundsGroup>(group, soundMngr_, soundSceneId_) : nullptr;
}

unsigned SharedSounds::AddFile(const Xml& element, const char* attribute) {
    return element.has(attribute) ? soundMngr_.AddSound(element.attribute(attribute), soundSceneId_) : 0;
}

void SharedSounds::Load(Scope& scope, std::function<void()> onComplete) {
    soundMngr_.LoadSounds(scope, soundSceneId_, std::move(onComplete));
}

void SharedSounds::Unload() { soundMngr_.UnloadSounds(soundSceneId_); }

unsigned SharedSounds::Named(const std::string& name) const {
    const auto found = named_.find(name);
    return found == named_.end() ? 0 : found->second;
}

std::vector<unsigned> SharedSounds::Known(const std::vector<std::string>& names) const {
    std::vector<unsigned> sounds;
    for (const std::string& name : names) {
        if (const unsigned sound = Named(name)) sounds.push_back(sound);
    }
    return sounds;
}

ChannelPtr SharedSounds::PlayOneOf(Scope& scope, const std::vector<std::string>& names,
                                   std::function<void()> onComplete) {
    const unsigned sound = names.empty() ? 0 : Named(names[Utils::RandomIndex(names.size())]);
    if (sound != 0) return soundMngr_.PlaySound(scope, sound, std::move(onComplete));
    if (onComplete) onComplete();
    return nullptr;
}

}  // namespace game
