#pragma once

#include "engine/sound/Sound.h"
#include "framework/Common.h"

namespace game {

/// For a sound that is too long to ring out over the next screen: it stops when its holder goes, or is given
/// another.
///
///     cheer_ = HeldSound(applause.Play());
class HeldSound {
public:
    HeldSound() = default;
    explicit HeldSound(ChannelPtr channel) : channel_(std::move(channel)) {}
    HeldSound(HeldSound&&) = default;
    HeldSound& operator=(HeldSound other) {
        std::swap(channel_, other.channel_);
        return *this;
    }
    ~HeldSound() {
        if (channel_) channel_->stop();
    }

private:
    ChannelPtr channel_;
};

}  // namespace game
