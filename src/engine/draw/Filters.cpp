// How the painter changes looks: colours on the way to the screen, blurs and glows by way of pictures apart.
#include "engine/draw/GlPainter.h"

#include <cmath>

namespace engine {

namespace {

/// By columns: what red, green, blue and alpha each give.
ColourChange changeOf(const Filter& filter) {
    if (filter.kind() == Filter::Kind::tint) {
        const float strength = float(std::clamp(filter.strength(), 0.0, 1.0)), rest = 1 - strength;
        const auto part = [&](int shift) { return float(filter.colour() >> shift & 255) / 255 * strength; };
        return {rest, 0, 0, 0, 0, rest, 0, 0, 0, 0, rest, 0, part(16), part(8), part(0), 1};
    }
    const float keep = float(1 + filter.strength());
    // How bright the eye finds each.
    const float red = 0.299f * (1 - keep), green = 0.587f * (1 - keep), blue = 0.114f * (1 - keep);
    return {red + keep, red, red, 0, green, green + keep, green, 0, blue, blue, blue + keep, 0, 0, 0, 0, 1};
}

ColourChange operator*(const ColourChange& outer, const ColourChange& inner) {
    ColourChange both{};
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            for (int i = 0; i < 4; ++i) both[column * 4 + row] += outer[i * 4 + row] * inner[column * 4 + i];
    return both;
}

/// The width of the bell curve for a size as filters are given.
double spread(double size) { return 2 * size; }

double reach(const Filter& filter) {
    return 3 * spread(std::max(filter.sizeX(), filter.sizeY())) + filter.offset() + 2;
}

}  // namespace

void GlPainter::drawFiltered(DisplayObject& object, Chain filters) {
    if (filters.empty()) return drawItself(object);
    const Filter& last = *filters.back();
    if (last.kind() != Filter::Kind::tint && last.kind() != Filter::Kind::saturation)
        return drawApart(object, filters);

    const int outside = state_.setting;
    const int colours = setting().colours;
    const ColourChange own = changeOf(last);
    steps_.colours.push_back(colours < 0 ? own : steps_.colours[colours] * own);
    change().colours = int(steps_.colours.size()) - 1;
    drawFiltered(object, filters.first(filters.size() - 1));
    state_.setting = outside;
}

void GlPainter::drawApart(DisplayObject& object, Chain filters) {
    const Filter& last = *filters.back();
    double edge = 0;
    for (const Filter* filter : filters) edge += reach(*filter);
    // What is far outside can't be seen, not even as a glow.
    const Rect place = object.boundsBy(state_.matrix).grown(edge).common(setting().clip.grown(edge));
    if (place.empty()) return;

    ++filtersAround_;
    const State outside = state_;
    const double left = std::floor(place.x), top = std::floor(place.y);
    // Few different sizes, which can be halved some times.
    const auto size = [](double from, double to) { return (int(std::ceil(to - from)) + 31) / 32 * 32; };
    Texture::Pixels* picture = spare(size(left, place.right()), size(top, place.bottom()));
    if (picture->freed) {
        leaveFilter();
        return drawFiltered(object, filters.first(filters.size() - 1));
    }
    const double width = picture->width, height = picture->height;
    state_ = {Matrix{1, 0, 0, 1, -left, -top} * outside.matrix};
    into(picture);
    wipe(0);
    drawFiltered(object, filters.first(filters.size() - 1));

    Texture::Pixels* under = blurred(picture, spread(last.sizeX()), spread(last.sizeY()));
    state_ = outside;
    Step step{
        .blend = state_.blend, .tinted = true, .setting = state_.setting, .first = steps_.quads, .count = 1};
    if (last.kind() == Filter::Kind::blur) {
        step.pixels = under;
    } else {
        step.kind = Step::Kind::overlay;
        step.pixels = picture;
        step.under = under;
        step.sizeX = float(last.offset() / width);
        step.sizeY = float(last.offset() / height);
        const auto part = [&](int shift) { return float(last.colour() >> shift & 255) / 255; };
        step.colour = {part(16), part(8), part(0), float(std::max(0.0, last.alpha()))};
    }
    steps_.steps.push_back(step);
    lay({}, {left, top, width, height}, {0, 0, 1, 1}, std::uint32_t(255 * state_.alpha + 0.5) * 0x1010101);
    leaveFilter();
}

void GlPainter::leaveFilter() {
    for (Spare& spare : spares_)
        if (spare.user == filtersAround_) spare.user = 0;
    --filtersAround_;
}

Texture::Pixels* GlPainter::blurred(Texture::Pixels* picture, double across, double down) {
    // A wide blur of a picture is a narrow one of a smaller picture.
    while (std::max(across, down) > 4 && picture->width % 2 == 0 && picture->height % 2 == 0) {
        Texture::Pixels* half = spare(picture->width / 2, picture->height / 2);
        if (half->freed) return picture;
        copy(Step::Kind::draw, picture, half, 0, 0);
        picture = half;
        across /= 2;
        down /= 2;
    }
    for (const auto& [x, y] : {std::pair(across, 0.0), std::pair(0.0, down)}) {
        if (x + y < 0.1) continue;
        Texture::Pixels* next = spare(picture->width, picture->height);
        if (next->freed) return picture;
        copy(Step::Kind::blur, picture, next, x, y);
        picture = next;
    }
    return picture;
}

void GlPainter::copy(Step::Kind kind, Texture::Pixels* from, Texture::Pixels* to, double across,
                     double down) {
    into(to);
    steps_.steps.push_back({.kind = kind,
                            .blend = Blend::none,
                            .setting = state_.setting,
                            .pixels = from,
                            .first = steps_.quads,
                            .count = 1,
                            .sizeX = float(across),
                            .sizeY = float(down)});
    lay({}, {0, 0, double(to->width), double(to->height)}, {0, 0, 1, 1}, 0xffffffff);
}

Texture::Pixels* GlPainter::spare(int width, int height) {
    for (Spare& spare : spares_) {
        if (spare.user || spare.pixels->width != width || spare.pixels->height != height) continue;
        spare.user = filtersAround_;
        spare.used = true;
        return spare.pixels.get();
    }
    spares_.push_back({std::make_unique<Texture::Pixels>(width, height, nullptr), filtersAround_, true});
    Texture::Pixels* made = spares_.back().pixels.get();
    graphics_->prepare(*made, errors_);
    return made;
}

}  // namespace engine
