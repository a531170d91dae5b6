#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>

namespace engine {

/// For the driver: bytes red, green, blue, alpha, multiplied by alpha, so that edges stay clean. Red and blue
/// go together, and each division by 255 is one by 256 with its rest: this is all that a load does by hand.
inline std::uint32_t multiplied(std::uint32_t colour) {
    const std::uint32_t alpha = colour >> 24;
    std::uint32_t blueRed = (colour & 0xff00ff) * alpha + 0x7f007f;
    blueRed = (blueRed + 0x10001 + (blueRed >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    std::uint32_t green = (colour >> 8 & 0xff) * alpha + 0x7f;
    green = (green + 1 + (green >> 8)) >> 8;
    return std::rotl(blueRed, 16) | green << 8 | alpha << 24;
}

/// A large picture is brought over several rounds: a million pixels take some four milliseconds.
inline int rowsForRound(int width) { return std::max(1, 1'000'000 / width); }

}  // namespace engine
