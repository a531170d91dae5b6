#pragma once

#include <cstdint>
#include <optional>
#include <span>

namespace engine {

/// Where nothing is drawn, most pictures are asked for their size alone, and decoding them would be most of
/// the work. The loop then puts it off until somebody reads a pixel; a browser's page decodes them beside it.
void putOffDecoding(bool yes);

struct PictureSize {
    int width = 0, height = 0;
};

/// What the head of a PNG, WebP or JPEG says. None: it is to be decoded now, as is every file without its
/// proper end.
std::optional<PictureSize> sizeIfDecodedLate(std::span<const std::uint8_t> file);

}  // namespace engine
