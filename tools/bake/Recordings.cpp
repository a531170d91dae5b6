// Plays what was recorded elsewhere.
#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <memory>

#include "Wave.h"

namespace bake {
namespace {

/// Left and right by turns, at the rate of all sounds.
std::vector<float> read(const std::filesystem::path& file, const Where& where) {
    SF_INFO info{};
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> recording(sf_open(file.c_str(), SFM_READ, &info), sf_close);
    SDL_AudioCVT change;
    if (!recording || SDL_BuildAudioCVT(&change, AUDIO_F32SYS, Uint8(info.channels), info.samplerate,
                                        AUDIO_F32SYS, 2, rate) < 0)
        throw Fault(where, "can't read " + file.string() + " as WAV or MP3");
    std::vector<float> samples(size_t(info.frames * info.channels));
    samples.resize(size_t(sf_read_float(recording.get(), samples.data(), sf_count_t(samples.size()))));
    change.len = int(samples.size() * sizeof(float));
    samples.resize(samples.size() * size_t(change.len_mult));
    change.buf = reinterpret_cast<Uint8*>(samples.data());
    SDL_ConvertAudio(&change);
    samples.resize(size_t(change.len_cvt) / sizeof(float));
    return samples;
}

}  // namespace

void playRecording(const Sound& sound, const Voice& voice, Wave& wave) {
    auto samples = read(voice.recording(), voice.where);
    size_t count = samples.size() / 2;
    double volume = voice.option("vol", 1), pan = voice.option("pan", 0);
    auto start = static_cast<size_t>(voice.option("at", 0) * 60 / sound.tempo * rate);
    for (auto* side : {&wave.left, &wave.right}) side->resize(std::max(side->size(), start + count));
    for (size_t i = 0; i < count; ++i) {
        double left = samples[2 * i] * volume, right = samples[2 * i + 1] * volume;
        if (!sound.stereo) left = right = (left + right) / 2;  // one side may be silent
        wave.left[start + i] += static_cast<float>(left * std::min(1.0, 1 - pan));
        wave.right[start + i] += static_cast<float>(right * std::min(1.0, 1 + pan));
    }
}

}  // namespace bake
