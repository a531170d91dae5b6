#include "engine/sound/GlidingVolume.h"

#include <algorithm>

namespace engine {

void GlidingVolume::begin(double volume) {
    set(volume);
    now_ = goal_ = wanted_;
    left_ = 0;
}

void GlidingVolume::set(double volume) { wanted_ = static_cast<float>(std::clamp(volume, 0.0, 1.0)); }

void GlidingVolume::apply(std::span<std::int16_t> samples) {
    if (goal_ != wanted_) {
        goal_ = wanted_;
        left_ = frames;
    }
    float now = now_;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        if (i % 2 == 0 && left_ > 0) now += (goal_ - now) / static_cast<float>(left_--);
        samples[i] = static_cast<std::int16_t>(static_cast<float>(samples[i]) * now);
    }
    now_ = now;
}

}  // namespace engine
