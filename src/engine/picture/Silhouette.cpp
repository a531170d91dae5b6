#include "engine/picture/Silhouette.h"

#include <cmath>

#include "engine/picture/Pixels.h"

namespace engine {

namespace {

constexpr int CELL = 4;                           // pixels, across and down
constexpr std::uint32_t PAINTED = 0xc0'00'00'00;  // any of these bits: at least a quarter is covered

}  // namespace

Silhouette::Silhouette(int width, std::vector<bool> painted)
    : columns_((width + CELL - 1) / CELL), painted_(std::move(painted)) {}

Silhouette::Silhouette(int width, std::span<const std::uint32_t> pixels)
    : Silhouette(width, std::vector<bool>()) {
    std::vector<std::uint32_t> row(std::size_t(columns_) * CELL);
    while (!pixels.empty()) {
        std::ranges::fill(row, 0);
        for (int line = 0; line < CELL && !pixels.empty(); ++line, pixels = pixels.subspan(width))
            for (int x = 0; x < width; ++x) row[x] |= pixels[x];
        for (auto cell = row.begin(); cell != row.end(); cell += CELL)
            painted_.push_back((cell[0] | cell[1] | cell[2] | cell[3]) & PAINTED);
    }
}

bool Silhouette::touches(const Rect& area) const {
    const auto first = [](double edge) { return static_cast<int>(std::floor(edge / CELL)); };
    const auto end = [](double edge) { return static_cast<int>(std::ceil(edge / CELL)); };
    for (int y = first(area.y); y < end(area.bottom()); ++y)
        for (int x = first(area.x); x < end(area.right()); ++x)
            if (painted_.at(std::size_t(y) * columns_ + x)) return true;
    return false;
}

bool isPaintedIn(const Texture& texture, Rect area) {
    if (texture.released()) return false;
    area.x += texture.region().x + texture.frame().x;
    area.y += texture.region().y + texture.frame().y;
    const Rect seen = area.common(texture.region());
    return !seen.empty() && (!texture.bitmap() || texture.pixels()->silhouette().touches(seen));
}

}  // namespace engine
