// Plays what was recorded elsewhere, and what is spoken.
#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>

#include "Wave.h"

namespace bake {
namespace {

/// Left and right by turns, at the rate of all sounds; nothing if it can't be read.
std::vector<float> read(SNDFILE* opened, const SF_INFO& info) {
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> recording(opened, sf_close);
    SDL_AudioCVT change;
    if (!recording || SDL_BuildAudioCVT(&change, AUDIO_F32SYS, Uint8(info.channels), info.samplerate,
                                        AUDIO_F32SYS, 2, rate) < 0)
        return {};
    std::vector<float> samples;
    for (sf_count_t got = 1; got > 0;) {  // what is spoken just now doesn't know its length
        size_t known = samples.size(), part = size_t(info.samplerate * info.channels);
        samples.resize(known + part);
        got = sf_read_float(recording.get(), &samples[known], sf_count_t(part));
        samples.resize(known + size_t(got));
    }
    change.len = int(samples.size() * sizeof(float));
    samples.resize(samples.size() * size_t(change.len_mult));
    change.buf = reinterpret_cast<Uint8*>(samples.data());
    SDL_ConvertAudio(&change);
    samples.resize(size_t(change.len_cvt) / sizeof(float));
    return samples;
}

std::vector<float> recorded(const Voice& voice) {
    SF_INFO info{};
    auto file = voice.recording();
    auto samples = read(sf_open(file.c_str(), SFM_READ, &info), info);
    if (samples.empty()) throw Fault(voice.where, "can't read " + file.string() + " as WAV or MP3");
    return samples;
}

/// As one word of a command, whatever is in it.
std::string quoted(const std::string& word) {
    std::string text;
    for (char c : word) text += c == '\'' ? "'\\''" : std::string(1, c);
    return "'" + text + "'";
}

/// In English, or in the language of `voice`. Of that program's voices klatt5 is understood best; -a 50 keeps
/// its loudest words from being clipped.
std::vector<float> spoken(const Voice& voice) {
    auto text = quoted(voice.instrument.substr(4));
    auto language = voice.options.find("voice");
    auto command = language == voice.options.end()
                       ? "flite -voice slt --setf duration_stretch=1.15 -o /dev/stdout -t " + text
                       : "espeak-ng -v " + quoted(language->second[0] + "+klatt5") +
                             " -a 50 -s 150 -p 80 --stdout -- " + text;
    auto* pipe = popen(command.c_str(), "r");
    if (!pipe) throw Fault(voice.where, "no room for another program");
    SF_INFO info{};
    auto samples = read(sf_open_fd(fileno(pipe), SFM_READ, &info, SF_FALSE), info);
    float highest = 0;  // of letters that it doesn't know it makes a silence
    for (float sample : samples) highest = std::max(highest, std::abs(sample));
    if (pclose(pipe) != 0 || highest < 0.01f)
        throw Fault(voice.where, command.substr(0, command.find(' ')) + " can't say this");
    float low = 0;
    for (size_t i = 0; i + 1 < samples.size(); i += 2) {
        low += 0.07f * (samples[i] - low);  // a phone says little below 500 Hz, where words have most
        samples[i] = samples[i + 1] = samples[i] - 0.8f * low;
    }
    return samples;
}

}  // namespace

void playRecording(const Sound& sound, const Voice& voice, Wave& wave) {
    auto samples = voice.recording().empty() ? spoken(voice) : recorded(voice);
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
