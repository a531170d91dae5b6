// Voices that no sound font has: tones and noises that glide.
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "Wave.h"

namespace bake {
namespace {

double frequency(double key) { return 440 * std::pow(2, (key - 69) / 12); }

/// Lets through what lies around a frequency (`band`) or below it (`low`).
struct Filter {
    double low = 0, band = 0;

    void take(double value, double frequency, double wide) {
        double step = 2 * std::sin(std::numbers::pi * std::min(frequency, rate / 6.0) / rate);
        low += step * band;
        band += step * (value - low - wide * band);
    }
};

class Source {
public:
    explicit Source(const Voice& voice)
        : wide_(voice.option("wide", 0.5)), noise_(voice.instrument == "noise") {
        if (voice.options.contains("shape")) shape_ = voice.options.at("shape")[0];
    }

    double next(double frequency) {
        if (noise_) {
            chance_ = chance_ * 1664525 + 1013904223;
            first_.take(static_cast<int32_t>(chance_) / 2147483648.0, frequency, wide_);
            second_.take(first_.band * wide_, frequency, wide_);
            return second_.band * std::sqrt(wide_) * 3;
        }
        phase_ += frequency / rate;
        double wave = std::sin(2 * std::numbers::pi * phase_);
        if (shape_ == "soft") return wave + 0.25 * std::sin(4 * std::numbers::pi * phase_);
        if (shape_ != "reed") return wave;
        constexpr double middle = 0.2314;  // of this wave; left in, it would thump as it begins and ends
        first_.take(std::tanh(3 * wave + 1) - middle, frequency * 3, 1.2);  // buzzes, but never shrill
        return first_.low;
    }

private:
    double wide_, phase_ = 0;
    bool noise_;
    std::string shape_;
    uint32_t chance_ = 12345;
    Filter first_, second_;
};

}  // namespace

void playSynth(const Sound& sound, const Voice& voice, Wave& wave) {
    double beat = 60.0 / sound.tempo;
    double volume = voice.option("vol", 1) * 0.1, pan = voice.option("pan", 0);
    double in = voice.option("in", 0.004), out = voice.option("out", -1);
    double wobbleRate = voice.option("wobble", 0), wobble = voice.option("wobble", 0, 1);
    for (auto& note : voice.notes) {
        double length = note.length * beat, fade = out < 0 ? length * 0.7 : out;
        auto start = static_cast<size_t>(note.start * beat * rate);
        auto count = std::min(static_cast<size_t>(length * rate), wave.length() - start);
        for (double key : note.keys) {
            Source source(voice);
            for (size_t i = 0; i < count; ++i) {
                double t = static_cast<double>(i) / rate, left = length - t;
                double now = key + note.keyAt(t / length) - note.keys[0] +
                             wobble * std::sin(2 * std::numbers::pi * wobbleRate * t);
                double envelope = std::min(1.0, t / in) * (left < fade ? std::pow(left / fade, 1.6) : 1);
                wave.add(start + i, source.next(frequency(now)) * envelope * volume * note.strength, pan);
            }
        }
    }
}

}  // namespace bake
