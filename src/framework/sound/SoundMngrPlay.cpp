// How the registry plays: single sounds, praise, sequences.
#include "framework/settings/AppSetting.h"
#include "framework/sound/SoundMngr.h"
#include "framework/utils/Completion.h"
#include "framework/utils/DebugLog.h"

namespace game {

struct SoundMngr::Sequence {
    std::vector<unsigned> indexes;
    std::vector<double> delays;
    std::string key;
    std::size_t position = 0;
    Completion<> played;  // nobody waits any more: the sequence is over
};

ChannelPtr SoundMngr::Start(Scope* scope, unsigned index, bool endless, double startMilliseconds) {
    if (!setting_.isSoundOn()) return nullptr;
    if (!IsRegistered(index)) {
        DebugTrace(index == 0 ? "trying to play not exist sound" : "PLaySoundError: Invalid sound index");
        return nullptr;
    }
    const SoundInfo& info = *sounds_[index - 1];
    const SoundPtr sound = assets_.Asset(info.index)->sound();
    if (!sound) return nullptr;
    DebugTrace("playing sound: " + sound->path());
    const int times = endless ? engine::endless : 1;
    const double volume = info.volume * setting_.SoundVolumeScale();
    return scope ? sound->play(*scope, startMilliseconds, times, volume)
                 : sound->play(startMilliseconds, times, volume);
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
    feedbackChannel_ = nullptr;
    if (feedback_) {
        feedbackChannel_ = position == -1 ? feedback_->PlayRandomSound()
                                          : feedback_->PlaySound(static_cast<unsigned>(position));
    }
    return feedbackChannel_;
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

void SoundMngr::PlaySounds(Scope& scope, std::vector<unsigned> indexes, std::function<void()> onComplete,
                           std::vector<double> delays, const std::string& channelKey) {
    const auto sequence = std::make_shared<Sequence>();
    sequence->indexes = std::move(indexes);
    sequence->delays = std::move(delays);
    sequence->key = channelKey;
    sequence->played.Keep(scope, std::move(onComplete));
    if (!channelKey.empty() && !sequence->indexes.empty()) {
        StopSoundChannel(channelKey);
        Keyed& keyed = keyed_[channelKey];
        if (keyed.sequence) keyed.sequence->played.Drop();
        keyed.sequence = sequence;
    }
    PlayNext(sequence);
}

void SoundMngr::PlayNext(const std::shared_ptr<Sequence>& sequence) {
    const std::size_t position = sequence->position;
    if (position == sequence->indexes.size()) return sequence->played.Tell();
    const double delay = position < sequence->delays.size() ? sequence->delays[position] : 0;
    Loop::current().clock().call(sequences_, delay, [this, sequence] {
        if (!sequence->played.Awaited()) return;
        sequenceChannel_ = PlaySound(sequences_, sequence->indexes[sequence->position], [this, sequence] {
            sequenceChannel_ = nullptr;
            ++sequence->position;
            PlayNext(sequence);
        });
        if (!sequence->key.empty()) keyed_[sequence->key].channel = sequenceChannel_;
    });
}

ChannelPtr SoundMngr::GetSoundChannel(const std::string& key) const {
    const auto found = keyed_.find(key);
    return found == keyed_.end() ? nullptr : found->second.channel;
}

void SoundMngr::StopSoundChannel(const std::string& key) {
    if (const ChannelPtr channel = GetSoundChannel(key)) channel->stop();
}

}  // namespace game
