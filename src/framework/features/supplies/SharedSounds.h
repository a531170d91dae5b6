#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/sound/SoundMngr.h"

namespace game {

/// The hub's sounds: one sound scene, loaded at the start and again after a change of language.
class SharedSounds {
public:
    SharedSounds(const Xml& gameUtils, SoundMngr& soundMngr);

    void Load(Scope& scope, std::function<void()> onComplete);
    void Unload();

    unsigned Named(const std::string& name) const;  // 0: none
    std::vector<unsigned> Known(const std::vector<std::string>& names) const;
    ChannelPtr PlayOneOf(Scope& scope, const std::vector<std::string>& names,
                         std::function<void()> onComplete);

    // 0 and none where the app has no such sound.
    unsigned fireworks = 0, bubble = 0, coins = 0, coinsDecrease = 0;
    std::unique_ptr<SoundsGroup> correctDrop, incorrectDrop, correctAnswer, incorrectAnswer;

private:
    std::unique_ptr<SoundsGroup> AddGroup(const Xml& group);
    unsigned AddFile(const Xml& element, const char* attribute);

    SoundMngr& soundMngr_;
    const unsigned soundSceneId_;
    std::map<std::string, unsigned> named_;
};

}  // namespace game
