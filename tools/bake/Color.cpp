#include "Color.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace bake {

Color Color::mixed(const Color& other, double share) const {
    auto mix = [share](double from, double to) { return from + (to - from) * share; };
    return {mix(r, other.r), mix(g, other.g), mix(b, other.b), mix(a, other.a)};
}

Color Color::shaded(double share) const {
    if (share >= 0) return mixed({1, 1, 1, a}, share);
    double hue, saturation, value;
    toHsv(*this, hue, saturation, value);
    bool cold = hue >= 60 && hue < 240;  // shade leans away from yellow: gold turns brown, not olive
    hue += (cold ? -share : share) * 30;
    return fromHsv(hue, std::min(1.0, saturation * (1 - share * 0.4)), value * (1 + share), a);
}

std::string Color::text() const {
    auto byte = [](double part) { return static_cast<int>(std::lround(std::clamp(part, 0.0, 1.0) * 255)); };
    char out[10];
    std::snprintf(out, sizeof out, a < 1 ? "#%02x%02x%02x%02x" : "#%02x%02x%02x", byte(r), byte(g), byte(b),
                  byte(a));
    return out;
}

bool isColor(const std::string& text) {
    if (text == "white" || text == "black" || text == "none") return true;
    return (text.size() == 4 || text.size() == 7 || text.size() == 9) && text[0] == '#' &&
           text.find_first_not_of("0123456789abcdefABCDEF", 1) == std::string::npos;
}

Color color(const std::string& text, const Where& where) {
    if (!isColor(text)) throw Fault(where, "\"" + text + "\" is no colour (#e33, #ee3333, white, black)");
    if (text == "white") return {1, 1, 1, 1};
    if (text == "black") return {0, 0, 0, 1};
    if (text == "none") return {0, 0, 0, 0};
    auto part = [&](size_t index) {
        auto digits = text.size() == 4 ? std::string(2, text[1 + index]) : text.substr(1 + index * 2, 2);
        return std::stoi(digits, nullptr, 16) / 255.0;
    };
    return {part(0), part(1), part(2), text.size() == 9 ? part(3) : 1};
}

void toHsv(const Color& color, double& hue, double& saturation, double& value) {
    double high = std::max({color.r, color.g, color.b}), range = high - std::min({color.r, color.g, color.b});
    value = high;
    saturation = high > 0 ? range / high : 0;
    if (range <= 0)
        hue = 0;
    else if (high == color.r)
        hue = std::fmod((color.g - color.b) / range + 6, 6) * 60;
    else if (high == color.g)
        hue = ((color.b - color.r) / range + 2) * 60;
    else
        hue = ((color.r - color.g) / range + 4) * 60;
}

Color fromHsv(double hue, double saturation, double value, double alpha) {
    auto channel = [&](double shift) {
        double k = std::fmod(shift + hue / 60 + 12, 6);
        return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0, 1.0);
    };
    return {channel(5), channel(3), channel(1), alpha};
}

}  // namespace bake
