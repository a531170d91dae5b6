#include "Surface.h"

#include <algorithm>

namespace bake {

Surface::Surface(int width, int height) : width_(width), height_(height), pixels_(new uint32_t[size()]()) {}

std::shared_ptr<cairo_t> Surface::pen() {
    auto* target = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels_.get()),
                                                       CAIRO_FORMAT_ARGB32, width_, height_, width_ * 4);
    auto* cr = cairo_create(target);
    cairo_surface_destroy(target);
    return {cr, [](cairo_t* pen) {
                cairo_surface_flush(cairo_get_target(pen));
                cairo_destroy(pen);
            }};
}

void Surface::paint(const Surface& other, int x, int y, double alpha) {
    auto* source = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(other.pixels_.get()),
                                                       CAIRO_FORMAT_ARGB32, other.width_, other.height_,
                                                       other.width_ * 4);
    auto to = pen();
    cairo_set_source_surface(to.get(), source, x, y);
    cairo_paint_with_alpha(to.get(), alpha);
    cairo_surface_destroy(source);
}

Box inkBox(const Surface& surface) {
    int left = surface.width(), right = -1, top = surface.height(), bottom = -1;
    for (int y = 0; y < surface.height(); ++y) {
        auto* row = surface.row(y);
        for (int x = 0; x < surface.width(); ++x) {
            if (row[x] >> 24 == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    if (right < 0) return {0, 0, 1, 1};
    return {left, top, right - left + 1, bottom - top + 1};
}

Color meanColor(const Surface& surface) {
    double red = 0, green = 0, blue = 0, alpha = 1e-9;
    for (size_t i = 0; i < surface.size(); ++i) {
        uint32_t pixel = surface.row(0)[i];
        red += pixel >> 16 & 255;
        green += pixel >> 8 & 255;
        blue += pixel & 255;
        alpha += pixel >> 24;
    }
    return {red / alpha, green / alpha, blue / alpha, 1};
}

Surface cut(const Surface& surface, const Box& box) {
    Surface part(box.width, box.height);
    for (int y = 0; y < box.height; ++y) std::copy_n(surface.row(box.y + y) + box.x, box.width, part.row(y));
    return part;
}

}  // namespace bake
