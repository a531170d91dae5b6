#include "engine/picture/LateDecoding.h"

#include <atomic>
#include <string_view>

namespace engine {

namespace {

using namespace std::string_view_literals;

constexpr int largest = 16384;

std::atomic<bool> putOff = false;

/// Two bytes, the high one first.
int numberAt(std::string_view file, std::size_t at) {
    return std::uint8_t(file[at]) << 8 | std::uint8_t(file[at + 1]);
}

PictureSize sizeOfPng(std::string_view file) {
    if (file.size() < 24 || numberAt(file, 16) != 0 || numberAt(file, 20) != 0) return {};
    return {numberAt(file, 18), numberAt(file, 22)};
}

/// Each segment begins with its mark and its length; that of the frame has the size.
PictureSize sizeOfJpeg(std::string_view file) {
    for (std::size_t at = 2; at + 9 <= file.size(); at += 2 + numberAt(file, at + 2)) {
        const int mark = numberAt(file, at);
        if (mark >= 0xffc0 && mark <= 0xffc2) return {numberAt(file, at + 7), numberAt(file, at + 5)};
    }
    return {};
}

/// Only of one without loss. Its numbers have the low byte first: the length of what follows, and 14 bits
/// each for the width and the height, less one.
PictureSize sizeOfWebP(std::string_view file) {
    const auto number = [file](std::size_t at) {
        std::uint32_t whole = 0;
        for (std::size_t byte = 4; byte-- > 0;) whole = whole << 8 | std::uint8_t(file[at + byte]);
        return whole;
    };
    if (file.size() < 25 || file.substr(8, 8) != "WEBPVP8L" || number(4) + 8 != file.size()) return {};
    return {1 + int(number(21) & 0x3fff), 1 + int(number(21) >> 14 & 0x3fff)};
}

}  // namespace

void putOffDecoding(bool yes) { putOff = yes; }

std::optional<PictureSize> sizeIfDecodedLate(std::span<const std::uint8_t> bytes) {
    if (!putOff) return std::nullopt;
    const std::string_view file(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    PictureSize size;
    if (file.starts_with("\x89PNG") && file.ends_with("IEND\xae\x42\x60\x82"sv)) size = sizeOfPng(file);
    if (file.starts_with("\xff\xd8") && file.ends_with("\xff\xd9")) size = sizeOfJpeg(file);
    if (file.starts_with("RIFF")) size = sizeOfWebP(file);
    if (size.width == 0 || size.height == 0 || size.width > largest || size.height > largest)
        return std::nullopt;
    return size;
}

}  // namespace engine
