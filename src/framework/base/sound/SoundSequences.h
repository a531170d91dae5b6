#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/Sound.h"
#include "framework/Common.h"

namespace game {

class SoundMngr;

/// Sounds one after another, each after its delay. A sequence with a key ends the earlier one of that key.
class SoundSequences {
public:
    explicit SoundSequences(SoundMngr& soundMngr) : soundMngr_(soundMngr) {}

    /// Delays are seconds. The callback comes after the last sound, but not when one of them was stopped.
    void Play(Scope& scope, std::vector<unsigned> indexes, std::function<void()> onComplete,
              std::vector<double> delays, const std::string& key);
    void Stop(const std::string& key);

    ChannelPtr PresentChannel() const { return channel_; }  // of the last sequence; none between its sounds
    ChannelPtr ChannelOf(const std::string& key) const;

private:
    struct Sequence;
    void PlayNext(const std::shared_ptr<Sequence>& sequence);

    struct Keyed {
        std::shared_ptr<Sequence> sequence;
        ChannelPtr channel;
    };
    SoundMngr& soundMngr_;
    ChannelPtr channel_;
    std::map<std::string, Keyed> keyed_;
    Scope playing_{nullptr};
};

}  // namespace game
