// Plays what was recorded elsewhere.
#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <memory>
#include <mutex>

#include "Wave.h"
#include "engine/life/ForeignLeaks.h"

namespace bake {
namespace {

constexpr int channels = 2;

/// Reads files as its device takes them, so there must be one, which nobody hears.
struct Reader {
    Reader() {
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // Ctrl+C ends the baker
        SDL_InitSubSystem(SDL_INIT_AUDIO);
        Mix_OpenAudioDevice(rate, AUDIO_S16SYS, channels, 1024, nullptr, 0);
    }
    ~Reader() {
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
};

using Chunk = std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)>;

Chunk read(const std::filesystem::path& file, const Where& where) {
    static std::mutex one;
    std::lock_guard lock(one);
    const engine::ForeignLeaks ignored;
    static const Reader reader;
    auto* bytes = SDL_RWFromFile(file.c_str(), "rb");
    Chunk chunk(bytes ? Mix_LoadWAV_RW(bytes, 1) : nullptr, Mix_FreeChunk);
    if (!chunk) throw Fault(where, "can't read " + file.string() + ": " + Mix_GetError());
    return chunk;
}

}  // namespace

void playRecording(const Sound& sound, const Voice& voice, Wave& wave) {
    auto chunk = read(voice.recording(), voice.where);
    auto* samples = reinterpret_cast<const int16_t*>(chunk->abuf);
    size_t count = chunk->alen / sizeof *samples / channels;
    double volume = voice.option("vol", 1) / 32768, pan = voice.option("pan", 0);
    auto start = static_cast<size_t>(voice.option("at", 0) * 60 / sound.tempo * rate);
    for (auto* side : {&wave.left, &wave.right}) side->resize(std::max(side->size(), start + count));
    for (size_t i = 0; i < count; ++i) {
        double left = samples[channels * i] * volume, right = samples[channels * i + 1] * volume;
        if (!sound.stereo) left = right = (left + right) / 2;  // one side may be silent
        wave.left[start + i] += static_cast<float>(left * std::min(1.0, 1 - pan));
        wave.right[start + i] += static_cast<float>(right * std::min(1.0, 1 + pan));
    }
}

}  // namespace bake
