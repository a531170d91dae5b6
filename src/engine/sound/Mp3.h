#pragma once

#include <cstdint>
#include <span>

namespace engine {

/// What an MP3 file says of itself.
struct Mp3 {
    int rate = 0;              // samples a second
    std::int64_t samples = 0;  // without the silence that its encoder put at both ends

    double milliseconds() const { return 1000.0 * static_cast<double>(samples) / rate; }

    static Mp3 read(std::span<const std::uint8_t> file);  // an error when it is none
};

}  // namespace engine
