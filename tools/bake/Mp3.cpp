#include <lame/lame.h>

#include <memory>

#include "ImageFile.h"
#include "Wave.h"

namespace bake {

void writeMp3(const Wave& wave, bool stereo, const std::filesystem::path& file) {
    std::unique_ptr<lame_global_flags, int (*)(lame_global_flags*)> lame(lame_init(), lame_close);
    auto* flags = lame.get();
    lame_set_in_samplerate(flags, rate);
    lame_set_out_samplerate(flags, rate);
    lame_set_num_channels(flags, 2);
    lame_set_mode(flags, stereo ? JOINT_STEREO : MONO);
    lame_set_brate(flags, stereo ? 128 : 80);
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
    writeFile(bytes, file);
}

}  // namespace bake
