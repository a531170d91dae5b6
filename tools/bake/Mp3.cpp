#include <lame/lame.h>

#include <memory>

#include "ImageFile.h"
#include "Wave.h"

namespace bake {
namespace {

constexpr int frame = 1152;  // samples; what LAME writes of one hangs on its neighbours

/// A loop between its own end and its own start: between silence it would tick where it closes.
Wave goingRound(const Wave& loop) {
    Wave longer(loop.length() + 2 * frame);
    size_t first = loop.length() - frame % loop.length();
    for (size_t i = 0; i < longer.length(); ++i) {
        longer.left[i] = loop.left[(first + i) % loop.length()];
        longer.right[i] = loop.right[(first + i) % loop.length()];
    }
    return longer;
}

/// The header tells players how many samples to leave out at both ends, and closes with its checksum.
void leaveOut(int before, int after, std::string& bytes) {
    size_t numbers = bytes.find("LAME") + 21, end = numbers + 13;
    bytes[numbers] = static_cast<char>(before >> 4);
    bytes[numbers + 1] = static_cast<char>(before << 4 | after >> 8);
    bytes[numbers + 2] = static_cast<char>(after);
    uint16_t sum = 0;
    for (size_t i = 0; i < end; ++i) {
        sum ^= static_cast<uint8_t>(bytes[i]);
        for (int bit = 0; bit < 8; ++bit) sum = static_cast<uint16_t>(sum >> 1 ^ (sum & 1 ? 0xa001 : 0));
    }
    bytes[end] = static_cast<char>(sum >> 8);
    bytes[end + 1] = static_cast<char>(sum);
}

}  // namespace

void writeMp3(const Wave& rendered, const Sound& sound, const std::filesystem::path& file) {
    Wave wave = sound.loop ? goingRound(rendered) : rendered;
    std::unique_ptr<lame_global_flags, int (*)(lame_global_flags*)> lame(lame_init(), lame_close);
    auto* flags = lame.get();
    lame_set_in_samplerate(flags, rate);
    lame_set_out_samplerate(flags, rate);
    lame_set_num_channels(flags, 2);
    lame_set_mode(flags, sound.stereo ? JOINT_STEREO : MONO);
    lame_set_brate(flags, sound.stereo ? 128 : 80);
    lame_set_quality(flags, 3);
    lame_set_bWriteVbrTag(flags, 1);  // tells players where the sound begins and ends, to the sample
    lame_set_write_id3tag_automatic(flags, 0);
    if (lame_init_params(flags) < 0) throw Fault({file.string(), 0}, "LAME refuses the settings");
    std::string bytes(wave.length() * 5 / 4 + 16384, 0);
    auto* buffer = reinterpret_cast<unsigned char*>(bytes.data());
    int size = lame_encode_buffer_ieee_float(flags, wave.left.data(), wave.right.data(),
                                             static_cast<int>(wave.length()), buffer,
                                             static_cast<int>(bytes.size()));
    if (size >= 0) size += lame_encode_flush(flags, buffer + size, static_cast<int>(bytes.size()) - size);
    if (size < 0) throw Fault({file.string(), 0}, "LAME failed");
    bytes.resize(static_cast<size_t>(size));
    unsigned char tag[4096];
    size_t tagSize = lame_get_lametag_frame(flags, tag, sizeof tag);
    if (tagSize == 0 || tagSize > bytes.size()) throw Fault({file.string(), 0}, "LAME wrote no header");
    bytes.replace(0, tagSize, reinterpret_cast<char*>(tag), tagSize);
    if (sound.loop)
        leaveOut(lame_get_encoder_delay(flags) + frame, lame_get_encoder_padding(flags) + frame, bytes);
    writeFile(bytes, file);
}

}  // namespace bake
