#pragma once

#include <utility>

#include "framework/Common.h"

namespace game {

/// Stops a sound that was kept so that it can be cut short. The channel may be none, and is none afterwards.
inline void Silence(ChannelPtr& channel) {
    if (channel) std::exchange(channel, nullptr)->stop();
}

}  // namespace game
