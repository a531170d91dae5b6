#include <emscripten.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

namespace {

// See sound.js.
// clang-format off
EM_JS(int, addSound, (const void* file, int size, bool isMusic), {
    return sounds.add(UTF8ArrayToString(HEAPU8, file, size).split(" ")[2], isMusic);
});
EM_JS(void, forgetSound, (int number), { sounds.samples.delete(number); });
EM_JS(int, startSound, (int number, double from, double length, int passes, double volume), {
    return sounds.start(number, from, length, passes, Math.min(volume, 1));
});
EM_JS(void, setSoundVolume, (int name, double volume), { sounds.setVolume(name, Math.min(volume, 1)); });
EM_JS(void, stopSound, (int name), { sounds.stop(name); });
// clang-format on

constexpr double music = 20;  // seconds, and more

struct Decoded : SoundDevice::Samples {
    Decoded(const Bytes& file, const Mp3& facts)
        : seconds(facts.milliseconds() / 1000),
          number(addSound(file.data(), static_cast<int>(file.size()), seconds > music)) {}
    ~Decoded() override { forgetSound(number); }

    const double seconds;
    const int number;
};

class BrowserSound : public SoundDevice {
    SamplesPtr decode(const Bytes& file, const Mp3& facts) override {
        return std::make_shared<Decoded>(file, facts);
    }
    long start(SamplesPtr samples, double from, int passes, double volume) override {
        const auto& sound = static_cast<const Decoded&>(*samples);
        return startSound(sound.number, from / 1000, sound.seconds, passes == endless ? -1 : passes, volume);
    }
    void setVolume(long playing, double volume) override {
        setSoundVolume(static_cast<int>(playing), volume);
    }
    void stop(long playing) override { stopSound(static_cast<int>(playing)); }
};

}  // namespace

std::unique_ptr<SoundDevice> openMixer() { return std::make_unique<BrowserSound>(); }

}  // namespace engine
