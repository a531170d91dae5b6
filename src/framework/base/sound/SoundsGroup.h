#pragma once

#include <vector>

#include "engine/sound/Sound.h"
#include "framework/Common.h"

namespace game {

class SoundMngr;

/// Sounds of which one is played, by chance or by position.
class SoundsGroupInterface {
public:
    virtual ~SoundsGroupInterface() = default;
    virtual ChannelPtr PlayRandomSound(bool endless = false) = 0;
    virtual ChannelPtr PlaySound(unsigned position, bool endless = false) = 0;  // none beyond the end
    virtual ChannelPtr PlayRandomLoop(Scope& scope) = 0;  // while it lasts, also after the app was away
    virtual unsigned numSounds() const = 0;
};

/// Of the `sound` children of an element.
class SoundsGroup : public SoundsGroupInterface {
public:
    SoundsGroup(const Xml& xml, SoundMngr& soundMngr, unsigned soundSceneId);

    ChannelPtr PlayRandomSound(bool endless = false) override;
    ChannelPtr PlaySound(unsigned position, bool endless = false) override;
    ChannelPtr PlayRandomLoop(Scope& scope) override;
    unsigned numSounds() const override { return static_cast<unsigned>(sounds_.size()); }
    unsigned RandomSoundIndex() const;  // 0 for an empty group
    SoundPtr RandomSound() const;

protected:
    explicit SoundsGroup(SoundMngr& soundMngr) : soundMngr_(soundMngr) {}

    SoundMngr& soundMngr_;
    std::vector<unsigned> sounds_;  // indexes of the registry
};

/// Of the numbered files in a folder: `folder`, `prefix`, `start_index`, `num_sounds`, `volume`.
class SoundsFolder : public SoundsGroup {
public:
    SoundsFolder(unsigned soundSceneId, const Xml& xml, SoundMngr& soundMngr);
};

}  // namespace game
