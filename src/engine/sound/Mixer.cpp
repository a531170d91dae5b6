#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <cstring>
#include <mutex>

#include "engine/life/Errors.h"
#include "engine/sound/GlidingVolume.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

namespace {

constexpr int samplesPerSecond = 44100;
constexpr int frameBytes = 4;  // two channels of 16 bits

std::size_t bytesFor(double milliseconds) {
    return static_cast<std::size_t>(std::lround(milliseconds * samplesPerSecond / 1000)) * frameBytes;
}

struct Pcm : SoundDevice::Samples {
    Bytes bytes;
};

class Mixer : public SoundDevice {
public:
    Mixer() { Mix_AllocateChannels(static_cast<int>(places_.size())); }

    ~Mixer() override {
        if (Mix_Playing(-1) > 0) SDL_Delay(100);  // what was stopped still fades out
        Mix_CloseAudio();                         // before what it plays goes
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    SamplesPtr decode(const Bytes& file, const Mp3& facts) override {
        const std::lock_guard held(decoding_);
        SDL_RWops* reader = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
        const std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> chunk(Mix_LoadWAV_RW(reader, 1),
                                                                     Mix_FreeChunk);
        if (!chunk) throw Error(std::string("the sound can't be decoded: ") + Mix_GetError());
        // Exactly as long as the engine counts: an endless sound would drift away from it.
        auto pcm = std::make_shared<Pcm>();
        pcm->bytes.resize(bytesFor(facts.milliseconds()));
        std::memcpy(pcm->bytes.data(), chunk->abuf, std::min<std::size_t>(chunk->alen, pcm->bytes.size()));
        return pcm;
    }

    long start(SamplesPtr samples, double from, int passes, double volume) override {
        auto pcm = std::static_pointer_cast<const Pcm>(std::move(samples));
        const std::size_t skipped = bytesFor(from);
        Place* free = nullptr;
        for (Place& place : places_) {
            if (place.playing == 0 && place.volume.silent()) Mix_HaltChannel(channelOf(place));
            if (Mix_Playing(channelOf(place))) continue;
            place.pcm = nullptr;  // it may have been unloaded
            free = &place;
        }
        if (!free || skipped >= pcm->bytes.size()) return 0;

        free->pcm = std::move(pcm);
        free->chunk.abuf = const_cast<Uint8*>(free->pcm->bytes.data()) + skipped;
        free->chunk.alen = static_cast<Uint32>(free->pcm->bytes.size() - skipped);
        free->playing = ++last_;
        const bool amidAWave = skipped > 0 || passes == endless;  // where it would begin with a jump
        free->volume.begin(amidAWave ? 0 : volume);
        free->volume.set(volume);
        Mix_RegisterEffect(channelOf(*free), applyVolume, nullptr, &free->volume);  // until it is over
        Mix_PlayChannel(channelOf(*free), &free->chunk, passes == endless ? -1 : passes - 1);
        return last_;
    }

    void setVolume(long playing, double volume) override {
        if (Place* place = find(playing)) place->volume.set(volume);
    }

    void stop(long playing) override {
        Place* place = find(playing);
        if (!place) return;
        place->volume.set(0);
        place->playing = 0;
    }

private:
    struct Place {
        std::shared_ptr<const Pcm> pcm;
        Mix_Chunk chunk{0, nullptr, 0, MIX_MAX_VOLUME};
        long playing = 0;  // 0: it was stopped, and fades out
        GlidingVolume volume;
    };

    static void applyVolume(int, void* stream, int bytes, void* volume) {
        const std::span samples(static_cast<std::int16_t*>(stream), bytes / sizeof(std::int16_t));
        static_cast<GlidingVolume*>(volume)->apply(samples);
    }
    int channelOf(const Place& place) const { return static_cast<int>(&place - places_.data()); }
    Place* find(long playing) {
        for (Place& place : places_)
            if (playing != 0 && place.playing == playing) return &place;
        return nullptr;
    }

    std::array<Place, 64> places_;  // more than may sound: others fade out
    long last_ = 0;
    std::mutex decoding_;
};

}  // namespace

std::unique_ptr<SoundDevice> openMixer() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
    Mix_Init(MIX_INIT_MP3);
    if (Mix_OpenAudioDevice(samplesPerSecond, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0)
        return std::make_unique<Mixer>();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
}

}  // namespace engine
