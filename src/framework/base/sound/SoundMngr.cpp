#include "framework/base/sound/SoundMngr.h"

#include "framework/base/settings/AppSetting.h"
#include "framework/base/sound/SoundsSceneInfo.h"
#include "framework/base/utils/DebugLog.h"
#include "framework/base/utils/Required.h"

namespace game {

namespace {

constexpr double PRAISE_UNDER_WORDS = 0.2;  // the last thing that was found is still named as it begins

}  // namespace

// Registration.

SoundMngr::SoundMngr(const Xml& globalSounds, const AppSetting& setting, Assets& assets)
    : setting_(setting), assets_(assets) {
    SoundScene(GLOBAL_SCENE_ID);
    for (const Xml& xml : globalSounds.children()) ReadGlobalSound(xml);
    if (music_ == NONE || click_ == NONE) {
        throw Error("Invalid sounds input: data.xml needs background_music and icon_click in global_sounds");
    }
}

SoundMngr::~SoundMngr() = default;

void SoundMngr::ReadGlobalSound(const Xml& xml) {
    const std::string name = xml.name();
    if (name == "background_music") {
        music_ = AddXmlSound(xml, GLOBAL_SCENE_ID);
        if (assets_.Asset(backgroundMusic()->index)->isLanguageSpecific()) {
            throw Error("Not supported different music per language!");
        }
    } else if (name == "icon_click") {
        click_ = AddXmlSound(xml, GLOBAL_SCENE_ID);
    } else if (name == "correct_sound") {
        correct_ = AddXmlSound(xml, GLOBAL_SCENE_ID);
    } else if (name == "incorrect_sound") {
        incorrect_ = AddXmlSound(xml, GLOBAL_SCENE_ID);
    } else if (name == "feedback_sound") {
        feedback_ = std::make_unique<SoundsGroup>(xml, *this, GLOBAL_SCENE_ID);
    } else if (name == "shared_global_sounds") {
        ReadSharedGroups(xml);
    } else {
        throw Error("unexpecetd global sound!! " + name);
    }
}

void SoundMngr::ReadSharedGroups(const Xml& xml) {
    const auto sceneOf = [this](const Xml& group) {
        return group.isTrue("is_startup_group") ? GLOBAL_SCENE_ID : NewVirtalSceneId();
    };
    for (const Xml& group : xml.children("sounds_group")) {
        const unsigned scene = sceneOf(group);
        sharedGroups_[group.attribute("id")] = {std::make_unique<SoundsGroup>(group, *this, scene), scene};
    }
    for (const Xml& group : xml.children("sounds_folder")) {
        const unsigned scene = sceneOf(group);
        sharedGroups_[group.attribute("id")] = {std::make_unique<SoundsFolder>(scene, group, *this), scene};
    }
}

unsigned SoundMngr::AddXmlSound(const Xml& xml, unsigned soundSceneId) {
    return AddSound(RequiredText(xml, "file"), soundSceneId, xml.number("volume"));
}

unsigned SoundMngr::AddSound(const std::string& file, unsigned soundSceneId, double volume) {
    const unsigned asset =
        assets_.AddAsset(file, false, &setting_.language().path, false, false, std::to_string(soundSceneId));
    sounds_.push_back(std::make_shared<SoundInfo>(SoundInfo{asset, volume}));
    SoundScene(soundSceneId).AddSound(asset);
    return static_cast<unsigned>(sounds_.size());
}

SoundsSceneInfo& SoundMngr::SoundScene(unsigned soundSceneId) {
    auto& scene = soundScenes_[soundSceneId];
    if (!scene) scene = std::make_unique<SoundsSceneInfo>(setting_, assets_);
    return *scene;
}

// Loading.

void SoundMngr::LoadSounds(Scope& scope, unsigned soundSceneId, std::function<void()> onLoadComplete) {
    const auto found = soundScenes_.find(soundSceneId);
    if (found != soundScenes_.end()) return found->second->LoadSounds(scope, std::move(onLoadComplete));
    if (onLoadComplete) onLoadComplete();
}

void SoundMngr::LoadGlobalSounds(Scope& scope, std::function<void()> onLoadComplete) {
    LoadSounds(scope, GLOBAL_SCENE_ID, std::move(onLoadComplete));
}

void SoundMngr::LoadGlobalSoundsGroup(Scope& scope, const std::string& groupId,
                                      std::function<void()> onLoadComplete) {
    const auto found = sharedGroups_.find(groupId);
    if (found != sharedGroups_.end() && found->second.soundSceneId != GLOBAL_SCENE_ID) {
        return LoadSounds(scope, found->second.soundSceneId, std::move(onLoadComplete));
    }
    if (onLoadComplete) onLoadComplete();
}

void SoundMngr::UnloadSounds(unsigned soundSceneId) {
    if (soundSceneId == GLOBAL_SCENE_ID) throw Error("It is illegal to unload the global soiunds!!");
    const auto found = soundScenes_.find(soundSceneId);
    if (found != soundScenes_.end()) found->second->UnloadSounds();
}

void SoundMngr::UnloadGlobalSoundsGroup(const std::string& groupId) {
    const auto found = sharedGroups_.find(groupId);
    if (found != sharedGroups_.end() && found->second.soundSceneId != GLOBAL_SCENE_ID) {
        UnloadSounds(found->second.soundSceneId);
    }
}

void SoundMngr::ResetLoadIndication() {
    for (const auto& [id, scene] : soundScenes_) scene->ResetLoadIndication();
}

bool SoundMngr::isCriticalSoundsReady() const {
    const auto isReady = [this](unsigned index) {
        const AssetPtr asset = assets_.Asset(getSoundInfo(index)->index);
        return asset->isLoaded() || asset->isLoadFailed();  // a broken one only stays silent
    };
    return isReady(music_) && isReady(click_);
}

// Playing.

ChannelPtr SoundMngr::Start(Scope* scope, unsigned index, bool endless, double startMilliseconds) {
    if (!setting_.isSoundOn()) return nullptr;
    if (!IsRegistered(index)) {
        DebugTrace(index == 0 ? "trying to play not exist sound" : "PLaySoundError: Invalid sound index");
        return nullptr;
    }
    const SoundInfo& info = *sounds_[index - 1];
    const AssetPtr asset = assets_.Asset(info.index);
    const SoundPtr sound = asset->sound();
    if (!sound) return nullptr;
    DebugTrace("playing sound: " + sound->path());
    const int times = endless ? engine::endless : 1;
    const double volume = info.volume * setting_.SoundVolumeScale();
    const ChannelPtr channel = scope ? sound->play(*scope, startMilliseconds, times, volume)
                                     : sound->play(startMilliseconds, times, volume);
    if (channel && asset->isLanguageSpecific()) {
        words_ = channel;
        spoken.tell(*channel);
    }
    return channel;
}

ChannelPtr SoundMngr::PlaySound(unsigned index, bool endless, double startMilliseconds) {
    return Start(nullptr, index, endless, startMilliseconds);
}

ChannelPtr SoundMngr::PlaySound(Scope& scope, unsigned index, std::function<void()> onComplete, bool endless,
                                double startMilliseconds) {
    const ChannelPtr channel = Start(&scope, index, endless, startMilliseconds);
    if (!onComplete) return channel;
    if (channel) {
        channel->ended.listen(scope, std::move(onComplete));
    } else if (!setting_.isSoundOn() || IsRegistered(index)) {
        onComplete();
    }
    return channel;
}

ChannelPtr SoundMngr::PlayFeedbackSound(int position) {
    const ChannelPtr words = words_;
    feedbackChannel_ = nullptr;
    if (feedback_) {
        feedbackChannel_ = position == -1 ? feedback_->PlayRandomSound()
                                          : feedback_->PlaySound(static_cast<unsigned>(position));
    }
    words_ = words;  // a praise has a word, too, but only at its end
    if (feedbackChannel_ && words && words->playing()) SoftenUnder(words);
    return feedbackChannel_;
}

void SoundMngr::SoftenUnder(const ChannelPtr& words) {
    const double volume = feedbackChannel_->volume();
    feedbackChannel_->setVolume(PRAISE_UNDER_WORDS * volume);
    const auto bringBack = [this, words, praise = feedbackChannel_, volume] {
        if (words->playing()) return;  // when they are cut, they don't tell it
        praise->setVolume(volume);
        soft_.end();
    };
    Loop::current().stage().frame.listen(soft_.anew(), bringBack);
}

ChannelPtr SoundMngr::PlayFeedbackSound(Scope& scope, std::function<void()> onComplete, int position) {
    const ChannelPtr channel = PlayFeedbackSound(position);
    if (!onComplete) return channel;
    if (channel) {
        channel->ended.listen(scope, std::move(onComplete));
    } else {
        onComplete();
    }
    return channel;
}

void SoundMngr::StopFeedbackSound() {
    if (feedbackChannel_) feedbackChannel_->stop();
    feedbackChannel_ = nullptr;
}

void SoundMngr::MuteFeedbackSound() {
    soft_.end();
    if (feedbackChannel_) feedbackChannel_->setVolume(0);
}

// Asking.

SoundsGroupInterface* SoundMngr::GlobalSoundsGroup(const std::string& groupId) const {
    const auto found = sharedGroups_.find(groupId);
    return found == sharedGroups_.end() ? nullptr : found->second.sounds.get();
}

SoundInfoPtr SoundMngr::getSoundInfo(unsigned index) const {
    return IsRegistered(index) ? sounds_[index - 1] : nullptr;
}

SoundPtr SoundMngr::GetSound(unsigned index) const {
    if (!setting_.isSoundOn() || !IsRegistered(index)) return nullptr;
    return assets_.Asset(sounds_[index - 1]->index)->sound();
}

bool SoundMngr::IsSoundAvialable(const std::vector<unsigned>& indexes) const {
    return std::any_of(indexes.begin(), indexes.end(), [this](unsigned index) { return GetSound(index); });
}

double SoundMngr::GetVolume(unsigned index) const {
    const SoundInfoPtr info = getSoundInfo(index);
    return info ? info->volume : 0;
}

}  // namespace game
