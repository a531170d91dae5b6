#include "framework/base/sound/SoundSequences.h"

#include "framework/base/sound/SoundMngr.h"
#include "framework/base/utils/Completion.h"

namespace game {

struct SoundSequences::Sequence {
    std::vector<unsigned> indexes;
    std::vector<double> delays;
    std::string key;
    std::size_t position = 0;
    Completion<> played;  // nobody waits any more: the sequence is over
};

void SoundSequences::Play(Scope& scope, std::vector<unsigned> indexes, std::function<void()> onComplete,
                          std::vector<double> delays, const std::string& key) {
    const auto sequence = std::make_shared<Sequence>();
    sequence->indexes = std::move(indexes);
    sequence->delays = std::move(delays);
    sequence->key = key;
    sequence->played.Keep(scope, std::move(onComplete));
    if (!key.empty() && !sequence->indexes.empty()) {
        Stop(key);
        Keyed& keyed = keyed_[key];
        if (keyed.sequence) keyed.sequence->played.Drop();
        keyed.sequence = sequence;
    }
    PlayNext(sequence);
}

void SoundSequences::PlayNext(const std::shared_ptr<Sequence>& sequence) {
    const std::size_t position = sequence->position;
    if (position == sequence->indexes.size()) return sequence->played.Tell();
    const double delay = position < sequence->delays.size() ? sequence->delays[position] : 0;
    Loop::current().clock().call(playing_, delay, [this, sequence] {
        if (!sequence->played.Awaited()) return;
        channel_ = soundMngr_.PlaySound(playing_, sequence->indexes[sequence->position], [this, sequence] {
            channel_ = nullptr;
            ++sequence->position;
            PlayNext(sequence);
        });
        if (!sequence->key.empty()) keyed_[sequence->key].channel = channel_;
    });
}

ChannelPtr SoundSequences::ChannelOf(const std::string& key) const {
    const auto found = keyed_.find(key);
    return found == keyed_.end() ? nullptr : found->second.channel;
}

void SoundSequences::Stop(const std::string& key) {
    if (const ChannelPtr channel = ChannelOf(key)) channel->stop();
}

}  // namespace game
