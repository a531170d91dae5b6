#include <emscripten.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

// The browser decodes and mixes on threads of its own: nothing stutters while a page loads.

// clang-format off
EM_JS(bool, openSound, (), {
    const Context = window.AudioContext || window.webkitAudioContext;
    if (!Context) return false;
    const context = new Context();
    Module.sound = {context, samples: new Map(), playing: new Map(), last: 0, turn: Promise.resolve()};
    // It keeps silent until the page is touched, and again after a call.
    for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
        addEventListener(touch, () => context.state === "running" || context.resume(), true);
    return true;
});

/// Music comes when it is to be heard. All others come before that, one after another: pictures don't wait for them.
EM_JS(int, addSound, (const void* file, int size, bool isMusic), {
    const sound = Module.sound, number = ++sound.last;
    const address = UTF8ArrayToString(HEAPU8, file, size).split(" ")[2];
    let samples;
    const bring = () => samples = samples || content.fetch(address).then(
        bytes => new Promise((done, failed) => sound.context.decodeAudioData(bytes.buffer, done, failed)));
    sound.samples.set(number, bring);
    if (!isMusic) sound.turn = sound.turn.then(() => sound.samples.has(number) && bring()).catch(() => {});
    return number;
});

EM_JS(void, forgetSound, (int number), { Module.sound.samples.delete(number); });

// In seconds. What comes before the first touch isn't heard later, except for music.
EM_JS(int, startSound, (int number, double from, double length, int passes, double volume), {
    const {context, samples, playing} = Module.sound;
    const isEndless = passes < 0, asked = context.currentTime;
    if (context.state !== "running" && !isEndless) return 0;
    const name = ++Module.sound.last;
    const source = context.createBufferSource(), gain = context.createGain();
    gain.gain.value = volume;
    source.connect(gain).connect(context.destination);
    source.onended = () => { gain.disconnect(); playing.delete(name); };
    playing.set(name, {source, gain});
    samples.get(number)().then(buffer => {
        if (!playing.has(name)) return;
        source.buffer = buffer;
        source.loop = passes !== 1;
        source.loopStart = from;
        source.loopEnd = length;
        // The app doesn't wait for it: one that comes late is heard from where it would be by now.
        source.start(0, passes === 1 ? from + context.currentTime - asked : from);
        if (!isEndless) source.stop(asked + passes * (length - from));
    }).catch(() => playing.delete(name));
    return name;
});

// Gliding: a jump would be heard as a click.
EM_JS(void, setSoundVolume, (int name, double volume), {
    const playing = Module.sound.playing.get(name);
    if (playing) playing.gain.gain.setTargetAtTime(volume, Module.sound.context.currentTime, 0.02);
});

EM_JS(void, stopSound, (int name), {
    const {context, playing} = Module.sound, stopped = playing.get(name);
    if (!stopped) return;
    playing.delete(name);
    stopped.gain.gain.setTargetAtTime(0, context.currentTime, 0.02);
    if (stopped.source.buffer) stopped.source.stop(context.currentTime + 0.1);
});
// clang-format on

namespace engine {

namespace {

struct Decoded : SoundDevice::Samples {
    Decoded(const Bytes& file, const Mp3& facts)
        : seconds(facts.milliseconds() / 1000),
          number(addSound(file.data(), static_cast<int>(file.size()), seconds > 20)) {}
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

std::unique_ptr<SoundDevice> openMixer() { return openSound() ? std::make_unique<BrowserSound>() : nullptr; }

}  // namespace engine
