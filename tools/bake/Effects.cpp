#include "Effects.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

#include "Recipe.h"

namespace bake {
namespace {

using Values = std::vector<std::string>;

double value(const Values& values, size_t index, double usual, const Where& where) {
    return index < values.size() && !values[index].empty() ? number(values[index], where) : usual;
}

Color colorOf(const Values& values, size_t index, const Color& usual, const Where& where) {
    return index < values.size() && !values[index].empty() ? color(values[index], where) : usual;
}

void recolor(Surface& surface, const std::function<Color(Color)>& change) {
    uint32_t before = 0, after = 0;  // neighbours are often alike
    for (int y = 0; y < surface.height(); ++y) {
        auto* row = surface.row(y);
        for (int x = 0; x < surface.width(); ++x) {
            uint32_t pixel = row[x], alpha = pixel >> 24;
            if (alpha == 0) continue;
            if (pixel != before) {
                auto part = [&](int shift) { return std::min(1.0, (pixel >> shift & 255) / double(alpha)); };
                auto color = change({part(16), part(8), part(0), alpha / 255.0});
                auto byte = [&](double c, int shift) {
                    return static_cast<uint32_t>(std::lround(std::clamp(c, 0.0, 1.0) * alpha)) << shift;
                };
                before = pixel;
                after = alpha << 24 | byte(color.r, 16) | byte(color.g, 8) | byte(color.b, 0);
            }
            row[x] = after;
        }
    }
}

using Coverage = std::vector<float>;

Coverage coverage(const Surface& surface) {
    Coverage result(surface.size());
    for (size_t i = 0; i < result.size(); ++i) result[i] = static_cast<float>(surface.row(0)[i] >> 24) / 255;
    return result;
}

/// The shape grown by `radius` on all sides, round at its corners.
Coverage grown(const Surface& surface, double radius) {
    auto shape = coverage(surface);
    Coverage result = shape;
    int width = surface.width(), height = surface.height(), reach = static_cast<int>(std::ceil(radius));
    auto at = [&](int x, int y) {
        return x < 0 || y < 0 || x >= width || y >= height ? 0.f : shape[static_cast<size_t>(y) * width + x];
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            float own = at(x, y);
            // Only the shape's edge can reach what lies outside of it.
            if (own == 0 ||
                (at(x - 1, y) == 1 && at(x + 1, y) == 1 && at(x, y - 1) == 1 && at(x, y + 1) == 1))
                continue;
            for (int dy = -reach; dy <= reach; ++dy)
                for (int dx = -reach; dx <= reach; ++dx) {
                    int px = x + dx, py = y + dy;
                    if (px < 0 || py < 0 || px >= width || py >= height) continue;
                    auto share =
                        static_cast<float>(std::clamp(radius + 0.5 - std::hypot(dx, dy), 0.0, 1.0)) * own;
                    auto& cell = result[static_cast<size_t>(py) * width + px];
                    cell = std::max(cell, share);
                }
        }
    return result;
}

void blur(Coverage& shape, int width, int height, double radius) {
    int reach = std::max(1, static_cast<int>(std::lround(radius / 2)));
    Coverage line(static_cast<size_t>(std::max(width, height)));
    auto pass = [&](size_t start, size_t step, int count) {
        float sum = 0;
        for (int i = -reach; i < count + reach; ++i) {
            if (i + reach < count) sum += shape[start + static_cast<size_t>(i + reach) * step];
            if (i - reach - 1 >= 0) sum -= shape[start + static_cast<size_t>(i - reach - 1) * step];
            if (i >= 0 && i < count) line[static_cast<size_t>(i)] = sum / static_cast<float>(2 * reach + 1);
        }
        for (int i = 0; i < count; ++i)
            shape[start + static_cast<size_t>(i) * step] = std::max(0.f, line[static_cast<size_t>(i)]);
    };
    for (int round = 0; round < 3; ++round) {
        for (int y = 0; y < height; ++y) pass(static_cast<size_t>(y) * width, 1, width);
        for (int x = 0; x < width; ++x) pass(static_cast<size_t>(x), static_cast<size_t>(width), height);
    }
}

Surface painted(const Coverage& shape, const Surface& like, const Color& color, double strength = 1) {
    Surface result(like.width(), like.height());
    for (size_t i = 0; i < shape.size(); ++i) {
        double alpha = std::min(1.0, shape[i] * color.a * strength);
        auto byte = [&](double part) { return static_cast<uint32_t>(std::lround(part * alpha * 255)); };
        result.row(0)[i] = byte(1) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
    }
    return result;
}

void putUnder(Surface& surface, Surface below, int dx = 0, int dy = 0) {
    Surface result(surface.width(), surface.height());
    result.paint(below, dx, dy);
    result.paint(surface);
    surface = std::move(result);
}

double shadowReach(const Values& values, int width, int height, const Where& where) {
    return value(values, 1, 0.035, where) * std::min(width, height);
}

struct Effect {
    std::function<void(Surface&, const Values&, const Where&)> apply;
    std::function<double(const Surface&, const Values&, const Where&)> margin = {};
};

const std::map<std::string, Effect>& effects() {
    static const std::map<std::string, Effect> all = {
        {"tint", {[](Surface& surface, const Values& values, const Where& where) {
             auto to = colorOf(values, 0, {}, where);
             double share = value(values, 1, 0.5, where);
             recolor(surface, [&](Color c) { return c.mixed(to, share); });
         }}},
        {"flat", {[](Surface& surface, const Values& values, const Where& where) {
             auto to = colorOf(values, 0, {1, 1, 1, 1}, where);
             recolor(surface, [&](Color) { return to; });
         }}},
        {"hue", {[](Surface& surface, const Values& values, const Where& where) {
             double turn = value(values, 0, 0, where), richer = value(values, 1, 1, where),
                    lighter = value(values, 2, 1, where);
             recolor(surface, [&](Color c) {
                 double h, s, v;
                 toHsv(c, h, s, v);
                 return fromHsv(h + turn + 360, std::clamp(s * richer, 0.0, 1.0), std::min(1.0, v * lighter),
                                c.a);
             });
         }}},
        {"dye", {[](Surface& surface, const Values& values, const Where& where) {
             // Keeps light and shade, takes over the hue: one drawing in many colours.
             double hue, rich, light;
             toHsv(colorOf(values, 0, {}, where), hue, rich, light);
             recolor(surface, [&](Color c) {
                 double h, s, v;
                 toHsv(c, h, s, v);
                 return fromHsv(hue, std::min(1.0, s * (0.4 + rich)), v * (0.5 + light / 2), c.a);
             });
         }}},
        {"grey", {[](Surface& surface, const Values& values, const Where& where) {
             double share = value(values, 0, 1, where);
             recolor(surface, [&](Color c) {
                 double light = c.r * 0.3 + c.g * 0.59 + c.b * 0.11;
                 return c.mixed({light, light, light, c.a}, share);
             });
         }}},
        {"bright", {[](Surface& surface, const Values& values, const Where& where) {
             double share = value(values, 0, 0.2, where);
             recolor(surface, [&](Color c) { return c.shaded(share); });
         }}},
        {"outline",
         {[](Surface& surface, const Values& values, const Where& where) {
              auto shape = grown(surface, value(values, 0, 4, where));
              putUnder(surface, painted(shape, surface, colorOf(values, 1, {1, 1, 1, 1}, where)));
          },
          [](const Surface&, const Values& values, const Where& where) {
              return value(values, 0, 4, where) + 0.5;
          }}},
        {"glow",
         {[](Surface& surface, const Values& values, const Where& where) {
              double radius = value(values, 0, 10, where);
              auto shape = grown(surface, radius / 3);
              blur(shape, surface.width(), surface.height(), radius / 2);
              putUnder(surface, painted(shape, surface, colorOf(values, 1, {1, 1, 0.7, 1}, where), 1.4));
          },
          [](const Surface&, const Values& values, const Where& where) {
              return value(values, 0, 10, where);
          }}},
        {"shadow",
         {[](Surface& surface, const Values& values, const Where& where) {
              double reach = shadowReach(values, surface.width(), surface.height(), where);
              auto shape = coverage(surface);
              blur(shape, surface.width(), surface.height(), reach * 0.7);
              auto shade = painted(shape, surface, {0.08, 0.1, 0.25, 1}, value(values, 0, 0.35, where));
              putUnder(surface, shade, 0, static_cast<int>(std::lround(reach)));
          },
          [](const Surface& surface, const Values& values, const Where& where) {
              return shadowReach(values, surface.width(), surface.height(), where) * 1.6;
          }}},
    };
    return all;
}

}  // namespace

bool isEffect(const std::string& name) { return effects().contains(name); }

double effectMargin(const std::string& name, const Values& values, const Surface& canvas,
                    const Where& where) {
    auto& margin = effects().at(name).margin;
    double reach = margin ? margin(canvas, values, where) : 0;
    if (reach < 0 || reach > std::min(canvas.width(), canvas.height()))
        throw Fault(where, name + " has no room in the picture");
    return reach;
}

void applyEffect(Surface& surface, const std::string& name, const Values& values, const Where& where) {
    effects().at(name).apply(surface, values, where);
}

}  // namespace bake
