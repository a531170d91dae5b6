#pragma once
#include <filesystem>
#include <vector>

#include "Sound.h"

namespace bake {

constexpr int rate = 44100;

/// Sound in memory, two channels.
struct Wave {
    std::vector<float> left, right;

    explicit Wave(size_t length = 0) : left(length), right(length) {}
    size_t length() const { return left.size(); }
    void add(size_t at, double value, double pan = 0);  // pan: -1 left .. 1 right
};

/// Notes of the sound font's instruments.
void playFont(const Sound& sound, Wave& wave);
/// Tones and noises, made here: whistles, whooshes, puffs.
void playSynth(const Sound& sound, const Voice& voice, Wave& wave);
/// Recordings, each as loud as an instrument. The wave grows as long as they ask for.
void playRecording(const Sound& sound, const Voice& voice, Wave& wave);

/// A recording as it is, at the rate of all sounds.
Wave readRecording(const Voice& voice);

/// All voices as they are played, with what rings on after them.
Wave play(const Sound& sound);
/// All voices together, at the loudness of all sounds, without silence at its start.
Wave render(const Sound& sound);
void writeMp3(const Wave& rendered, const Sound& sound, const std::filesystem::path& file);

/// Loudness as ears hear it, in dB: of the loudest moment, or of the whole.
double loudness(const Wave& wave, bool whole);
/// What a phone's small speaker leaves of it.
Wave onPhone(Wave wave);
/// Of speech: between its loudness and what is left of that on a phone. "Bee" is mostly lows.
double spokenLoudness(const Wave& wave);

}  // namespace bake
