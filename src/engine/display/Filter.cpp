#include "engine/display/Filter.h"

#include <algorithm>

#include "engine/picture/Painter.h"

namespace engine {

namespace {

double sizeAt(double size, double resolution) { return size / std::max(resolution, 0.05); }

}  // namespace

FilterPtr Filter::tint(unsigned colour, double strength) {
    FilterPtr filter(new Filter(Kind::tint));
    filter->colour_ = colour;
    filter->strength_ = strength;
    return filter;
}

FilterPtr Filter::saturation(double change) {
    FilterPtr filter(new Filter(Kind::saturation));
    filter->strength_ = change;
    return filter;
}

FilterPtr Filter::glow(unsigned colour, double alpha, double size, double resolution) {
    FilterPtr filter(new Filter(Kind::glow));
    filter->colour_ = colour;
    filter->alpha_ = alpha;
    filter->sizeX_ = filter->sizeY_ = sizeAt(size, resolution);
    return filter;
}

FilterPtr Filter::shadow() {
    FilterPtr filter(new Filter(Kind::shadow));
    filter->alpha_ = 0.5;
    filter->sizeX_ = filter->sizeY_ = 1;
    filter->offset_ = 2.83;
    return filter;
}

FilterPtr Filter::blur(double x, double y, double resolution) {
    FilterPtr filter(new Filter(Kind::blur));
    filter->sizeX_ = sizeAt(x, resolution);
    filter->sizeY_ = sizeAt(y, resolution);
    return filter;
}

void Filter::setAlpha(double alpha) {
    alpha_ = alpha;
    Painter::askForLook();
}

void Filter::setNext(FilterPtr next) {
    next_ = std::move(next);
    Painter::askForLook();
}

}  // namespace engine
