#pragma once
#include <string>

#include "Fault.h"

namespace bake {

struct Color {
    double r = 0, g = 0, b = 0, a = 1;

    Color mixed(const Color& other, double share) const;
    /// Lighter for positive shares, darker (and a little richer) for negative ones.
    Color shaded(double share) const;
    std::string text() const;
};

bool isColor(const std::string& text);
/// "#e33", "#ee3333", "#ee333380", "white", "black", "none".
Color color(const std::string& text, const Where& where);

void toHsv(const Color& color, double& hue, double& saturation, double& value);
Color fromHsv(double hue, double saturation, double value, double alpha);

}  // namespace bake
