// Plays the notes of a sound with the General MIDI sound font.
#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <mutex>

#include "Instruments.h"
#include "Wave.h"
#include "engine/life/ForeignLeaks.h"

namespace bake {
namespace {

constexpr const char* soundFont = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";
constexpr int bendRange = 24;

using Synth = std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)>;
using Settings = std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)>;

/// It sets itself up with the first synthesizer, and fetches samples as they are asked for, into a store of
/// the whole program. Neither bears two threads at a time.
std::mutex library;

struct Player {
    Settings settings{nullptr, delete_fluid_settings};
    Synth synth{nullptr, delete_fluid_synth};

    explicit Player(const Where& where) {
        const engine::ForeignLeaks ignored;
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
        settings.reset(new_fluid_settings());
        fluid_settings_setnum(settings.get(), "synth.sample-rate", rate);
        fluid_settings_setnum(settings.get(), "synth.gain", 2.2);
        fluid_settings_setnum(settings.get(), "synth.reverb.room-size", 0.45);
        fluid_settings_setnum(settings.get(), "synth.reverb.level", 0.35);
        fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
        fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);
        std::lock_guard lock(library);
        synth.reset(new_fluid_synth(settings.get()));
        if (fluid_synth_sfload(synth.get(), soundFont, 0) == FLUID_FAILED)
            throw Fault(where,
                        std::string(soundFont) + " is missing (Debian package fluidr3mono-gm-soundfont)");
    }
    ~Player() {
        std::lock_guard lock(library);
        synth.reset();
    }
    Player(const Player&) = delete;
};

}  // namespace

void playFont(const Sound& sound, Wave& wave) {
    std::multimap<size_t, std::function<void(fluid_synth_t*)>> events;
    double beat = 60.0 / sound.tempo;
    auto at = [&](double seconds) { return static_cast<size_t>(std::max(0.0, seconds) * rate); };
    int nextChannel = 0;
    unsigned chance = 7;
    for (auto& voice : sound.voices) {
        bool drums = voice.instrument == "drums";
        if (!drums && program(voice.instrument) < 0) continue;
        int channel = drums ? 9 : nextChannel++;
        if (nextChannel == 9) ++nextChannel;
        if (channel > 15) throw Fault(voice.where, "more than 15 instruments");
        events.insert({0, [&voice, channel, drums](fluid_synth_t* synth) {
                           {
                               std::lock_guard lock(library);
                               fluid_synth_program_change(synth, channel,
                                                          drums ? 0 : program(voice.instrument));
                           }
                           fluid_synth_pitch_wheel_sens(synth, channel, bendRange);
                           double volume = voice.option("vol", 1) * turnedUp(voice.instrument);
                           fluid_synth_cc(synth, channel, 7,
                                          std::clamp(int(std::lround(std::sqrt(volume) * 60)), 0, 127));
                           fluid_synth_cc(synth, channel, 10,
                                          std::clamp(int(64 + 63 * voice.option("pan", 0)), 0, 127));
                       }});
        for (auto& note : voice.notes) {
            double start = note.start * beat, length = note.length * beat;
            double strength = 88 * note.strength;
            if (sound.loop) {
                // A hand is never exact: a little later, a little softer, stronger on the bar.
                chance = chance * 1103515245 + 12345;
                start += (chance >> 16 & 255) / 255.0 * 0.008;
                strength *=
                    0.92 + (chance >> 24 & 127) / 127.0 * 0.1 + (std::fmod(note.start, 4) == 0 ? 0.07 : 0);
            }
            for (double key : note.keys) {
                int midi = static_cast<int>(key), velocity = std::clamp(static_cast<int>(strength), 1, 127);
                events.insert({at(start), [=](fluid_synth_t* synth) {
                                   fluid_synth_noteon(synth, channel, midi, velocity);
                               }});
                events.insert({at(start + length * 0.97),
                               [=](fluid_synth_t* synth) { fluid_synth_noteoff(synth, channel, midi); }});
            }
            if (note.glide.empty()) continue;
            for (double t = 0; t < length; t += 0.01) {
                int bend = std::clamp(
                    static_cast<int>(8192 + 8191 * (note.keyAt(t / length) - note.keys[0]) / bendRange), 0,
                    16383);
                events.insert({at(start + t),
                               [=](fluid_synth_t* synth) { fluid_synth_pitch_bend(synth, channel, bend); }});
            }
            events.insert({at(start + length + 0.3),
                           [=](fluid_synth_t* synth) { fluid_synth_pitch_bend(synth, channel, 8192); }});
        }
    }
    if (events.empty()) return;
    // A new one for each sound: what rang before would colour it.
    Player player(sound.where);
    auto* synth = player.synth.get();
    size_t now = 0;
    std::vector<float> left(wave.length()), right(wave.length());
    auto playTo = [&](size_t end) {
        end = std::min(end, wave.length());
        if (end <= now) return;
        fluid_synth_write_float(synth, static_cast<int>(end - now), left.data(), static_cast<int>(now), 1,
                                right.data(), static_cast<int>(now), 1);
        now = end;
    };
    for (auto& [time, event] : events) {
        playTo(time);
        event(synth);
    }
    playTo(wave.length());
    for (size_t i = 0; i < wave.length(); ++i) {
        wave.left[i] += left[i];
        wave.right[i] += right[i];
    }
}

}  // namespace bake
