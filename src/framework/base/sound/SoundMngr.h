#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/assets/Assets.h"
#include "framework/base/sound/SoundSequences.h"
#include "framework/base/sound/SoundsGroup.h"

namespace game {

class AppSetting;
class SoundsSceneInfo;

struct SoundInfo {
    unsigned index;  // of its asset
    double volume;   // of plays that start from now on
};
using SoundInfoPtr = std::shared_ptr<SoundInfo>;

/// Every sound effect of the app, registered once and played by its number from then on.
/// They are loaded and released a sound scene (a screen, an activity) at a time.
class SoundMngr {
public:
    static constexpr unsigned GLOBAL_SCENE_ID = NONE;  // loaded at the start, for good

    SoundMngr(const Xml& globalSounds, const AppSetting& setting, Assets& assets);
    ~SoundMngr();

    // Registration; numbers start at 1, and 0 is no sound.
    unsigned NewVirtalSceneId() { return nextVirtualSceneId_++; }  // for what is no scene
    unsigned AddXmlSound(const Xml& xml, unsigned soundSceneId);   // `file`; without a `volume` it is silent
    unsigned AddSound(const std::string& file, unsigned soundSceneId, double volume = 1);

    // Loading. The callback comes once, perhaps before this returns.
    void LoadSounds(Scope& scope, unsigned soundSceneId, std::function<void()> onLoadComplete = nullptr);
    void LoadGlobalSounds(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void LoadGlobalSoundsGroup(Scope& scope, const std::string& groupId,
                               std::function<void()> onLoadComplete = nullptr);
    void UnloadSounds(unsigned soundSceneId);
    void UnloadGlobalSoundsGroup(const std::string& groupId);
    void ResetLoadIndication();          // after a change of language: everything is to be loaded again
    bool isCriticalSoundsReady() const;  // music and click: the start waits for them

    // Playing. None when the switch is off or there is nothing to play; the callback then comes at once,
    // but not for a number that names no sound. A sound that is stopped never calls back.
    // An endless one stops with its scope, and until then comes back with the app.
    ChannelPtr PlaySound(unsigned index, bool endless = false, double startMilliseconds = 0);
    ChannelPtr PlaySound(Scope& scope, unsigned index, std::function<void()> onComplete = nullptr,
                         bool endless = false, double startMilliseconds = 0);
    ChannelPtr PlayLoop(Scope& scope, unsigned index) { return Start(&scope, index, true, 0); }
    ChannelPtr PlayClickSound() { return PlaySound(click_); }
    ChannelPtr PlayCorrectSound() { return PlaySound(correct_); }
    ChannelPtr PlayIncorrectSound() { return PlaySound(incorrect_); }

    Notice<Channel&> spoken;  // words begin: each language has a sound of its own

    /// Praise; -1: any. It is soft until words that are being said have ended.
    ChannelPtr PlayFeedbackSound(int position = -1);
    ChannelPtr PlayFeedbackSound(Scope& scope, std::function<void()> onComplete, int position = -1);
    bool isFeedbackSoundAvailable() const { return feedback_ != nullptr; }
    void StopFeedbackSound();
    void MuteFeedbackSound();  // who waits for its end still hears of it

    /// One after another, each after its delay (seconds). A sequence with the same key ends the earlier one.
    void PlaySounds(Scope& scope, std::vector<unsigned> indexes, std::function<void()> onComplete = nullptr,
                    std::vector<double> delays = {}, const std::string& channelKey = "") {
        sequences_.Play(scope, std::move(indexes), std::move(onComplete), std::move(delays), channelKey);
    }
    ChannelPtr SoundsPlayerChannel() const { return sequences_.PresentChannel(); }
    ChannelPtr GetSoundChannel(const std::string& key) const { return sequences_.ChannelOf(key); }
    void StopSoundChannel(const std::string& key) { sequences_.Stop(key); }

    // Asking.
    SoundsGroupInterface* GlobalSoundsGroup(const std::string& groupId) const;
    SoundInfoPtr backgroundMusic() const { return getSoundInfo(music_); }
    SoundInfoPtr getSoundInfo(unsigned index) const;
    SoundPtr GetSound(unsigned index) const;  // none while the switch is off
    bool IsSoundAvialable(const std::vector<unsigned>& indexes) const;
    double GetVolume(unsigned index) const;

private:
    struct SharedGroup {
        std::unique_ptr<SoundsGroupInterface> sounds;
        unsigned soundSceneId;
    };

    void ReadGlobalSound(const Xml& xml);
    void ReadSharedGroups(const Xml& xml);
    SoundsSceneInfo& SoundScene(unsigned soundSceneId);
    bool IsRegistered(unsigned index) const { return index >= 1 && index <= sounds_.size(); }
    ChannelPtr Start(Scope* scope, unsigned index, bool endless, double startMilliseconds);
    void SoftenUnder(const ChannelPtr& words);

    const AppSetting& setting_;
    Assets& assets_;
    std::vector<SoundInfoPtr> sounds_;  // the first one has the number 1
    std::map<unsigned, std::unique_ptr<SoundsSceneInfo>> soundScenes_;
    unsigned nextVirtualSceneId_ = 50000;
    unsigned music_ = NONE, click_ = NONE, correct_ = 0, incorrect_ = 0;
    std::unique_ptr<SoundsGroup> feedback_;
    ChannelPtr feedbackChannel_, words_;  // the last ones
    std::map<std::string, SharedGroup> sharedGroups_;
    SoundSequences sequences_{*this};
    Scope soft_{nullptr};  // a praise, until the words have ended
};

}  // namespace game
