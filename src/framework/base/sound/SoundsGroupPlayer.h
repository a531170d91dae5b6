#pragma once

#include <functional>
#include <vector>

#include "engine/sound/Sound.h"
#include "framework/Common.h"
#include "framework/base/utils/Completion.h"

namespace game {

class SoundMngr;

/// Plays sounds one after another. What can't be played is skipped.
class SoundsGroupPlayer {
public:
    explicit SoundsGroupPlayer(SoundMngr& soundMngr) : soundMngr_(soundMngr) {}

    /// With a pause (seconds) between two sounds. One list at a time; it ends with its scope, where the
    /// present sound plays out.
    void Play(Scope& scope, std::vector<unsigned> indexes, double pause = 0,
              std::function<void()> onComplete = nullptr);
    void Stop();    // without the callback
    void Resume();  // after all sounds were cut: goes on where the present one was

private:
    void Next();
    void WaitFor(const ChannelPtr& channel);

    SoundMngr& soundMngr_;
    std::vector<unsigned> indexes_;
    Completion<> played_;  // awaited as long as the list plays
    double pause_ = 0;
    std::size_t position_ = 0;
    ChannelPtr channel_;
    Scope playing_{nullptr};
};

}  // namespace game
