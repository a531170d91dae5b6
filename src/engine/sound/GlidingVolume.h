#pragma once

#include <atomic>
#include <cstdint>
#include <span>

namespace engine {

/// How loud a sound is. It glides from one volume to the next: a jump is heard as a click, and SDL's own
/// fades are a row of jumps.
class GlidingVolume {
public:
    static constexpr int frames = 3528;  // that it takes: 80 ms

    void begin(double volume);  // at once, before the sound is heard
    void set(double volume);    // above 1 is 1
    bool silent() const { return now_ == 0; }

    void apply(std::span<std::int16_t> samples);  // of two channels; on the device's thread

private:
    std::atomic<float> wanted_ = 0, now_ = 0;
    float goal_ = 0;
    int left_ = 0;  // frames till it is there
};

}  // namespace engine
