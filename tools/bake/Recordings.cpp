// Plays what was recorded elsewhere.
#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <memory>

#include "Wave.h"

namespace bake {
namespace {

constexpr double instrumentLoudness = -24;  // about that of each instrument
constexpr double silence = -80;             // a muted microphone hisses still lower

}  // namespace

Wave readRecording(const Voice& voice) {
    auto file = voice.recording();
    if (!std::filesystem::exists(file)) throw Fault(voice.where, "no recording " + file.string());
    SF_INFO info{};
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> recording(sf_open(file.c_str(), SFM_READ, &info), sf_close);
    std::vector<float> samples;
    for (sf_count_t got = 1; recording && got > 0;) {  // not every file knows its length
        size_t known = samples.size(), part = size_t(info.samplerate * info.channels);
        samples.resize(known + part);
        got = sf_read_float(recording.get(), &samples[known], sf_count_t(part));
        samples.resize(known + size_t(got));
    }
    SDL_AudioCVT change;
    if (samples.empty() || SDL_BuildAudioCVT(&change, AUDIO_F32SYS, Uint8(info.channels), info.samplerate,
                                             AUDIO_F32SYS, 2, rate) < 0)
        throw Fault(voice.where, "can't read " + file.string() + " as WAV or MP3");
    change.len = int(samples.size() * sizeof(float));
    samples.resize(samples.size() * size_t(change.len_mult));
    change.buf = reinterpret_cast<Uint8*>(samples.data());
    SDL_ConvertAudio(&change);

    Wave wave(size_t(change.len_cvt) / sizeof(float) / 2);
    for (size_t i = 0; i < wave.length(); ++i)
        wave.left[i] = samples[2 * i], wave.right[i] = samples[2 * i + 1];
    return wave;
}

void playRecording(const Sound& sound, const Voice& voice, Wave& wave) {
    Wave recorded = readRecording(voice);
    if (!sound.stereo)  // one side may be silent
        for (size_t i = 0; i < recorded.length(); ++i)
            recorded.left[i] = recorded.right[i] = (recorded.left[i] + recorded.right[i]) / 2;
    double own = spokenLoudness(recorded);
    if (own < silence) throw Fault(voice.where, "\"" + voice.instrument + "\" can't be heard");
    double volume = voice.option("vol", 1) * std::pow(10, (instrumentLoudness - own) / 20);
    double pan = voice.option("pan", 0);
    auto start = static_cast<size_t>(voice.option("at", 0) * 60 / sound.tempo * rate);
    for (auto* side : {&wave.left, &wave.right})
        side->resize(std::max(side->size(), start + recorded.length()));
    for (size_t i = 0; i < recorded.length(); ++i) {
        wave.left[start + i] += static_cast<float>(recorded.left[i] * volume * std::min(1.0, 1 - pan));
        wave.right[start + i] += static_cast<float>(recorded.right[i] * volume * std::min(1.0, 1 + pan));
    }
}

}  // namespace bake
