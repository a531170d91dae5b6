#pragma once

#include "engine/sound/Sound.h"
#include "framework/Common.h"

namespace game {

/// For a sound that is too long to ring out over the next screen: it stops when its holder goes, or is given
/// another.
///
///     cheer_ = applause.Play();
class HeldSound {
public:
    HeldSound(ChannelPtr channel = nullptr) : channel_(std::move(channel)) {}
    HeldSound(HeldSound&&) = default;
    HeldSound& operator=(HeldSound other) {
        std::swap(channel_, other.channel_);
        return *this;
    }
    ~HeldSound() {
        if (channel_) channel_->stop();
    }

    explicit operator bool() const { return channel_ != nullptr; }  // also when it has ended

private:
    ChannelPtr channel_;
};

}  // namespace game
