#include "Wave.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Instruments.h"

namespace bake {
namespace {

constexpr double tail = 4;  // seconds that the last note may ring
constexpr double effectLoudness = -16, musicLoudness = -20;
constexpr double highestPeak = 0.84;  // room for what MP3 adds

struct Filter {
    double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    double operator()(double x) {
        double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }
};

/// The ear's curve as broadcasters use it: a lift of the highs, then a cut of the lows.
std::vector<double> heard(const std::vector<float>& samples) {
    Filter shelf{1.5308412300498355, -2.6509799951536985, 1.1690790799210682, -1.6636551132560204,
                 0.7125954280732254};
    Filter highs{1, -2, 1, -1.9891696736297957, 0.9891990357870394};
    std::vector<double> result(samples.size());
    for (size_t i = 0; i < samples.size(); ++i) result[i] = highs(shelf(samples[i]));
    return result;
}

void scale(Wave& wave, double factor) {
    for (auto* side : {&wave.left, &wave.right})
        for (auto& sample : *side) sample = static_cast<float>(sample * factor);
}

double peak(const Wave& wave) {
    float highest = 0;
    for (auto* side : {&wave.left, &wave.right})
        for (float sample : *side) highest = std::max(highest, std::abs(sample));
    return highest;
}

/// Bends the few highest peaks, so that a short knock can be as loud as a long tone.
void soften(Wave& wave) {
    double knee = highestPeak * 0.6, room = highestPeak - knee;
    for (auto* side : {&wave.left, &wave.right})
        for (auto& sample : *side) {
            double over = std::abs(sample) - knee;
            if (over > 0)
                sample = static_cast<float>(std::copysign(knee + room * std::tanh(over / room), sample));
        }
}

/// When the first note is due.
size_t beginning(const Sound& sound) {
    double first = std::numeric_limits<double>::max();
    for (auto& voice : sound.voices)
        first = std::min(first, voice.notes.empty() ? voice.option("at", 0) : voice.notes[0].start);
    return static_cast<size_t>(first * 60 / sound.tempo * rate);
}

/// Cuts silence at both ends, but for a pause that was asked for, and rounds them.
void cutSilence(Wave& wave, size_t pause) {
    double highest = peak(wave);
    auto loud = [&](size_t i, double share) {
        return std::max(std::abs(wave.left[i]), std::abs(wave.right[i])) > share * highest;
    };
    size_t first = 0, last = wave.length();
    while (first < last && !loud(first, 0.01)) ++first;  // a voice breathes in before "eight"
    while (last > first && !loud(last - 1, 0.004)) --last;
    first -= std::min(first, pause + 40);
    last = std::min(wave.length(), last + 400);
    for (auto* side : {&wave.left, &wave.right}) {
        side->erase(side->begin() + static_cast<long>(last), side->end());
        side->erase(side->begin(), side->begin() + static_cast<long>(first));
        size_t in = std::min<size_t>(40, side->size()), out = std::min<size_t>(2200, side->size());
        for (size_t i = 0; i < in; ++i) (*side)[i] *= static_cast<float>(i) / static_cast<float>(in);
        for (size_t i = 0; i < out; ++i)
            (*side)[side->size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(out);
    }
}

/// What rings on after a loop's end is heard over its start.
void closeLoop(Wave& wave, size_t length) {
    for (auto* side : {&wave.left, &wave.right}) {
        for (size_t i = length; i < side->size(); ++i) (*side)[i % length] += (*side)[i];
        side->resize(length);
    }
}

}  // namespace

void Wave::add(size_t at, double value, double pan) {
    left[at] += static_cast<float>(value * std::min(1.0, 1 - pan));
    right[at] += static_cast<float>(value * std::min(1.0, 1 + pan));
}

double loudness(const Wave& wave, bool whole) {
    auto left = heard(wave.left), right = heard(wave.right);
    size_t window = rate / 5, step = rate / 20;  // a fifth of a second: the time in which ears add up
    std::vector<double> powers;
    for (size_t start = 0; start == 0 || start + window <= wave.length(); start += step) {
        double sum = 0;
        for (size_t i = start; i < std::min(wave.length(), start + window); ++i)
            sum += left[i] * left[i] + right[i] * right[i];
        powers.push_back(sum / static_cast<double>(window));
    }
    double highest = *std::max_element(powers.begin(), powers.end()), sum = 0, count = 0;
    for (double power : powers)
        if (power > highest / 100) sum += power, ++count;
    return -0.691 + 10 * std::log10(std::max(1e-12, whole ? sum / count : highest));
}

Wave onPhone(Wave wave) {
    for (auto* side : {&wave.left, &wave.right}) {
        Filter speaker{0.950874, -1.901748, 0.950874, -1.899333, 0.904163};  // 12 dB an octave below 500 Hz
        for (auto& sample : *side) sample = static_cast<float>(speaker(sample));
    }
    return wave;
}

double spokenLoudness(const Wave& wave) {
    return (loudness(wave, false) + loudness(onPhone(wave), false)) / 2;
}

Wave play(const Sound& sound) {
    double seconds = sound.beats * 60 / sound.tempo;
    double room = seconds * (sound.loop ? 2 : 1) + tail;
    if (sound.loop && seconds == 0) room = 0;  // it is as long as its recording
    Wave wave(static_cast<size_t>(room * rate));
    playFont(sound, wave);
    for (auto& voice : sound.voices) {
        if (voice.instrument == "tone" || voice.instrument == "noise") playSynth(sound, voice, wave);
        if (!voice.recording().empty()) playRecording(sound, voice, wave);
    }
    return wave;
}

Wave render(const Sound& sound) {
    auto wave = play(sound);
    if (peak(wave) < 1e-4) throw Fault(sound.where, "\"" + sound.name + "\" can't be heard");
    if (!sound.loop)
        cutSilence(wave, beginning(sound));
    else if (sound.beats > 0)
        closeLoop(wave, static_cast<size_t>(std::lround(sound.beats * 60 / sound.tempo * rate)));
    double wanted = (sound.loop ? musicLoudness : effectLoudness) + sound.loud;
    for (int round = 0; round < 3; ++round) {  // softened peaks take a little loudness with them
        double now = sound.spoken ? spokenLoudness(wave) : loudness(wave, sound.loop);
        double gain = std::pow(10, (wanted - now) / 20);
        scale(wave, std::min(gain, 2 * highestPeak / peak(wave)));
        soften(wave);
    }
    return wave;
}

}  // namespace bake
