#include "ShowSounds.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <cstdio>
#include <future>
#include <numbers>

#include "Wave.h"

namespace bake {
namespace {

constexpr int columns = 3, width = 480, waveHeight = 60, toneHeight = 120, captions = 44, gap = 16;

using Bands = std::vector<std::complex<double>>;

void fourier(Bands& values) {
    size_t count = values.size();
    if (count == 1) return;
    Bands even(count / 2), odd(count / 2);
    for (size_t i = 0; i < count / 2; ++i) even[i] = values[2 * i], odd[i] = values[2 * i + 1];
    fourier(even);
    fourier(odd);
    for (size_t i = 0; i < count / 2; ++i) {
        auto turned = std::polar(1.0, -2 * std::numbers::pi * double(i) / double(count)) * odd[i];
        values[i] = even[i] + turned;
        values[i + count / 2] = even[i] - turned;
    }
}

/// The octaves from 60 Hz to 15 kHz, low ones below; bright is loud.
void paintTones(Surface& page, int left, int top, const Wave& wave) {
    constexpr size_t window = 2048;
    Bands bands(window);
    for (int x = 0; x < width; ++x) {
        auto middle = static_cast<long>(double(x) / width * double(wave.length()));
        for (size_t i = 0; i < window; ++i) {
            long at = middle + long(i) - long(window / 2);
            bool inside = at >= 0 && at < long(wave.length());
            double fade = 0.5 - 0.5 * std::cos(2 * std::numbers::pi * double(i) / window);
            bands[i] = inside ? wave.left[static_cast<size_t>(at)] * fade : 0;
        }
        fourier(bands);
        for (int y = 0; y < toneHeight; ++y) {
            double frequency = 60 * std::pow(2, 8.0 * (toneHeight - 1 - y) / toneHeight);
            double level =
                20 * std::log10(std::abs(bands[size_t(frequency * window / rate)]) / window + 1e-9);
            double share = std::clamp((level + 100) / 70, 0.0, 1.0);
            auto color = Color{0.1, 0.12, 0.2, 1}.mixed(Color{1, 0.55, 0.1, 1}, std::min(1.0, share * 1.4));
            color = color.mixed({1, 1, 0.8, 1}, std::max(0.0, share * 3 - 2));
            auto byte = [](double part) { return static_cast<uint32_t>(part * 255); };
            page.row(top + y)[left + x] =
                0xffu << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
        }
    }
}

float highestPeak(const Wave& wave) {
    float highest = 0;
    for (float sample : wave.left) highest = std::max(highest, std::abs(sample));
    return highest;
}

void paintWave(cairo_t* cr, int left, int top, const Wave& wave) {
    cairo_set_source_rgb(cr, 0.6, 0.9, 1);
    size_t step = std::max<size_t>(1, wave.length() / width);
    double full = highestPeak(wave);
    for (int x = 0; x < width; ++x) {
        float highest = 0;
        for (size_t i = size_t(x) * step; i < std::min(wave.length(), size_t(x + 1) * step); ++i)
            highest = std::max(highest, std::abs(wave.left[i]));
        double half = std::max(0.5, highest / full * (waveHeight / 2 - 4));
        cairo_rectangle(cr, left + x, top + waveHeight / 2.0 - half, 1, 2 * half);
    }
    cairo_fill(cr);
}

/// When a quarter of the highest peak is reached: a touch must be answered within 100 ms.
double heardAfter(const Wave& wave) {
    float highest = highestPeak(wave);
    auto first =
        std::find_if(wave.left.begin(), wave.left.end(), [&](float s) { return std::abs(s) > highest / 4; });
    return double(first - wave.left.begin()) / rate;
}

std::string voicesOf(const Sound& sound) {
    std::vector<std::future<double>> levels;  // a tune has many voices, and each takes a second or two
    for (auto& voice : sound.voices) {
        Sound alone = sound;
        alone.voices = {voice};
        alone.loop = false;  // once is enough
        levels.push_back(std::async(std::launch::async, [alone] { return loudness(play(alone), true); }));
    }
    std::string text;
    for (size_t i = 0; i < levels.size(); ++i) {
        auto& name = sound.voices[i].instrument;
        char level[20];
        std::snprintf(level, sizeof level, " %.0f   ", levels[i].get());
        text += name.substr(0, name.find(':')) + level;
    }
    return text;
}

}  // namespace

Surface showSounds(const std::vector<Sound>& sounds) {
    int rows = (static_cast<int>(sounds.size()) + columns - 1) / columns,
        cell = waveHeight + toneHeight + captions + gap;
    Surface page(columns * (width + gap) + gap, rows * cell + gap);
    std::fill_n(page.row(0), page.size(), 0xff2b3440);
    auto pen = page.pen();
    auto* cr = pen.get();
    cairo_select_font_face(cr, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cr, 12);
    for (int i = 0; i < static_cast<int>(sounds.size()); ++i) {
        auto& sound = sounds[size_t(i)];
        int left = gap + i % columns * (width + gap), top = gap + i / columns * cell;
        auto wave = render(sound);
        paintWave(cr, left, top, wave);
        cairo_surface_flush(cairo_get_target(cr));
        paintTones(page, left, top + waveHeight, wave);
        cairo_surface_mark_dirty(cairo_get_target(cr));
        char facts[100];
        std::snprintf(facts, sizeof facts, "   %.2f s, %.0f dB, on a phone %.0f, heard after %.0f ms",
                      double(wave.length()) / rate, loudness(wave, sound.loop),
                      loudness(onPhone(wave), sound.loop), heardAfter(wave) * 1000);
        cairo_set_source_rgb(cr, 1, 1, 1);
        cairo_move_to(cr, left, top + waveHeight + toneHeight + 16);
        cairo_show_text(cr, (sound.name + facts).c_str());
        cairo_set_source_rgb(cr, 0.7, 0.75, 0.8);
        cairo_save(cr);
        cairo_rectangle(cr, left, top, width, cell);
        cairo_clip(cr);
        cairo_move_to(cr, left, top + waveHeight + toneHeight + 34);
        cairo_show_text(cr, voicesOf(sound).c_str());
        cairo_restore(cr);
    }
    return page;
}

}  // namespace bake
