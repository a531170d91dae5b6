#include "framework/base/sound/SoundsGroupPlayer.h"

#include <cmath>

#include "framework/base/sound/SoundMngr.h"

namespace game {

void SoundsGroupPlayer::Play(Scope& scope, std::vector<unsigned> indexes, double pause,
                             std::function<void()> onComplete) {
    if (indexes.empty()) {
        if (onComplete) onComplete();
        return;
    }
    if (played_.Awaited()) {
        throw Error("The player is busy. you should not play multiple groups at the same time!!!");
    }
    played_.Keep(scope, std::move(onComplete));
    indexes_ = std::move(indexes);
    pause_ = pause;
    playing_.end();
    position_ = 0;
    Next();
}

void SoundsGroupPlayer::Next() {
    if (!played_.Awaited()) return;
    for (; position_ < indexes_.size(); ++position_) {
        if (const ChannelPtr channel = soundMngr_.PlaySound(indexes_[position_])) return WaitFor(channel);
    }
    channel_ = nullptr;
    played_.Tell();
}

void SoundsGroupPlayer::WaitFor(const ChannelPtr& channel) {
    channel_ = channel;
    channel_->ended.listen(playing_.anew(), [this] {
        ++position_;
        if (pause_ > 0 && position_ < indexes_.size()) {
            Loop::current().clock().call(playing_, pause_, [this] { Next(); });
        } else {
            Next();
        }
    });
}

void SoundsGroupPlayer::Stop() {
    played_.Drop();
    playing_.end();
    if (channel_) channel_->stop();
}

void SoundsGroupPlayer::Resume() {
    if (!played_.Awaited() || !channel_ || position_ >= indexes_.size()) return;
    const SoundPtr sound = soundMngr_.GetSound(indexes_[position_]);
    if (const ChannelPtr channel = sound ? sound->play(std::floor(channel_->position())) : nullptr) {
        WaitFor(channel);
    } else {
        ++position_;
        Next();
    }
}

}  // namespace game
