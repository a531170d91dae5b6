// Plays what was recorded elsewhere.
#include <SDL.h>
#include <lame/lame.h>

#include <algorithm>
#include <memory>
#include <mutex>

#include "ImageFile.h"
#include "Wave.h"
#include "engine/life/ForeignLeaks.h"

namespace bake {
namespace {

struct Recording {
    SDL_AudioSpec spec{};
    std::vector<Uint8> samples;  // as `spec` says; none: it can't be read
};

Recording readWav(const std::string& bytes) {
    const engine::ForeignLeaks ignored;  // of its error messages
    Recording wav;
    Uint8* samples = nullptr;
    Uint32 size = 0;
    auto* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (SDL_LoadWAV_RW(source, 1, &wav.spec, &samples, &size)) wav.samples.assign(samples, samples + size);
    SDL_FreeWAV(samples);
    return wav;
}

/// Where the sound begins, after a title and perhaps a picture.
size_t afterTags(const std::string& bytes) {
    size_t at = 0;
    while (at + 10 < bytes.size() && bytes.compare(at, 3, "ID3") == 0) {
        size_t size = 0;
        for (size_t i = 6; i < 10; ++i) size = size << 7 | (bytes[at + i] & 127);
        at += 10 + size;
    }
    return std::min(at, bytes.size());
}

Recording readMp3(std::string bytes) {
    static std::mutex one;  // its tables are the whole program's
    std::lock_guard lock(one);
    std::unique_ptr<hip_global_flags, int (*)(hip_t)> hip(hip_decode_init(), hip_decode_exit);
    hip_set_errorf(hip.get(), nullptr);
    constexpr int late = 529;  // samples by which a decoder lags behind
    int before = -1, after = -1;
    mp3data_struct facts{};
    std::vector<int16_t> left(1152), right(1152), all;
    size_t at = afterTags(bytes), size = 0;
    do {  // at last without bytes, for what it still holds
        size = std::min<size_t>(1024, bytes.size() - at);
        size_t given = size;
        for (int got = 1; got > 0; given = 0) {  // a frame at a time
            got = hip_decode1_headersB(hip.get(), reinterpret_cast<unsigned char*>(&bytes[at]), given,
                                       left.data(), right.data(), &facts, &before, &after);
            for (size_t i = 0; got > 0 && i < size_t(got); ++i) {
                all.push_back(left[i]);
                all.push_back(facts.stereo == 2 ? right[i] : left[i]);
            }
        }
        at += size;
    } while (size > 0);
    if (before >= 0) {  // the silence that its encoder put at both ends
        all.resize(all.size() - std::min(all.size(), 2 * size_t(std::max(0, after - late))));
        all.erase(all.begin(), all.begin() + std::min(long(all.size()), 2L * (before + late)));
    }
    Recording mp3;
    mp3.spec.freq = facts.samplerate;
    mp3.spec.format = AUDIO_S16SYS;
    mp3.spec.channels = 2;
    auto* first = reinterpret_cast<const Uint8*>(all.data());
    mp3.samples.assign(first, first + all.size() * sizeof all[0]);
    return mp3;
}

/// Left and right by turns, at the rate of all sounds.
std::vector<float> read(const std::filesystem::path& file, const Where& where) {
    auto bytes = readFile(file);
    auto [spec, samples] = bytes.starts_with("RIFF") ? readWav(bytes) : readMp3(bytes);
    SDL_AudioCVT change;
    if (samples.empty() ||
        SDL_BuildAudioCVT(&change, spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, rate) < 0)
        throw Fault(where, "can't read " + file.string() + " as WAV or MP3");
    change.len = static_cast<int>(samples.size());
    samples.resize(samples.size() * size_t(change.len_mult));
    change.buf = samples.data();
    SDL_ConvertAudio(&change);
    auto* first = reinterpret_cast<const float*>(samples.data());
    return {first, first + size_t(change.len_cvt) / sizeof *first};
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
