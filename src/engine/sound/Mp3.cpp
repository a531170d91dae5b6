#include "engine/sound/Mp3.h"

#include <algorithm>
#include <cstring>

#include "engine/life/Errors.h"

namespace engine {

namespace {

using Span = std::span<const std::uint8_t>;

/// The four bytes that begin each frame of sound.
struct Header {
    int rate = 0;
    int samples = 0;
    std::size_t size = 0;  // of the frame, in bytes; 0: this is no frame
    std::size_t side = 0;  // bytes between the header and what may be the encoder's notes
};

Header headerAt(Span file) {
    static constexpr int bitRates[2][16] = {
        // kilobits a second, MPEG 2 and 1
        {0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160, 0},
        {0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 0}};
    static constexpr int rates[4] = {44100, 48000, 32000, 0};

    if (file.size() < 4 || file[0] != 0xff || (file[1] & 0xe6) != 0xe2) return {};  // a frame of layer 3
    const int version = file[1] >> 3 & 3;                                           // 3: MPEG 1, 2: 2, 0: 2.5
    const bool first = version == 3, mono = file[3] >> 6 == 3;
    const int bitRate = bitRates[first][file[2] >> 4];
    const int rate = rates[file[2] >> 2 & 3] / (first ? 1 : version == 2 ? 2 : 4);
    if (version == 1 || bitRate == 0 || rate == 0) return {};

    Header header;
    header.rate = rate;
    header.samples = first ? 1152 : 576;
    header.size = static_cast<std::size_t>(header.samples / 8 * 1000 * bitRate / rate + (file[2] >> 1 & 1));
    header.side = first ? (mono ? 17 : 32) : (mono ? 9 : 17);
    return header;
}

/// The tags before the sound, each with its size in four times seven bits.
Span withoutTags(Span file) {
    while (file.size() > 10 && std::memcmp(file.data(), "ID3", 3) == 0) {
        const std::size_t size = std::size_t{file[6]} << 21 | file[7] << 14 | file[8] << 7 | file[9];
        file = file.subspan(std::min(file.size(), size + 10));
    }
    return file;
}

/// The encoder's notes fill a frame without sound: samples to leave out at both ends, or -1 without notes.
int silence(Span frame, const Header& header) {
    const std::size_t notes = 4 + header.side;
    if (frame.size() < notes + 8) return -1;
    const char* at = reinterpret_cast<const char*>(frame.data()) + notes;
    if (std::memcmp(at, "Xing", 4) != 0 && std::memcmp(at, "Info", 4) != 0) return -1;

    const int has = frame[notes + 7];  // each bit a field before the encoder's name
    const std::size_t name =
        notes + 8 + (has & 1 ? 4 : 0) + (has & 2 ? 4 : 0) + (has & 4 ? 100 : 0) + (has & 8 ? 4 : 0);
    if (frame.size() < name + 24 || frame[name] == 0) return 0;
    const Span gap = frame.subspan(name + 21, 3);  // twice twelve bits
    return (gap[0] << 4 | gap[1] >> 4) + ((gap[1] & 15) << 8 | gap[2]);
}

}  // namespace

Mp3 Mp3::read(Span file) {
    Mp3 mp3;
    int silent = 0;
    file = withoutTags(file);
    while (file.size() >= 4) {
        const Header header = headerAt(file);
        const bool lonely =
            mp3.rate == 0 && headerAt(file.subspan(std::min(file.size(), header.size))).size == 0;
        if (header.size == 0 || (lonely && header.size != file.size())) {  // junk between the frames
            file = file.subspan(1);
            continue;
        }
        const Span frame = file.first(std::min(file.size(), header.size));
        const int noted = mp3.rate == 0 ? silence(frame, header) : -1;
        mp3.rate = header.rate;
        if (noted >= 0)
            silent = noted;
        else
            mp3.samples += header.samples;
        file = file.subspan(frame.size());
    }
    if (mp3.samples == 0) throw Error("the file is no MP3 sound");
    mp3.samples = std::max<std::int64_t>(mp3.samples - silent, 0);
    return mp3;
}

}  // namespace engine
