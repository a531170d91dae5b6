#include "Show.h"

#include <algorithm>

namespace bake {
namespace {

constexpr int pageWidth = 1500, gap = 12, caption = 20;
constexpr int largestPicture = 320, largestFrame = 170;  // a page is to be seen at one glance

struct Shown {
    std::string name;
    Surface pixels;
    bool clip = false;  // stands in its clip's row
};

Surface smaller(Surface& picture, int largest) {
    double scale = std::min(1.0, double(largest) / std::max(picture.width(), picture.height()));
    if (scale == 1) return picture;
    Surface result(std::max(1, int(picture.width() * scale)), std::max(1, int(picture.height() * scale)));
    auto pen = result.pen();
    cairo_scale(pen.get(), scale, scale);
    auto* source = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.row(0)),
                                                       CAIRO_FORMAT_ARGB32, picture.width(), picture.height(),
                                                       picture.width() * 4);
    cairo_set_source_surface(pen.get(), source, 0, 0);
    cairo_paint(pen.get());
    cairo_surface_destroy(source);
    return result;
}

void checkered(Surface& page, int x0, int y0, int width, int height) {
    for (int y = y0; y < std::min(page.height(), y0 + height); ++y)
        for (int x = x0; x < std::min(page.width(), x0 + width); ++x)
            page.row(y)[x] = ((x - x0) / 12 + (y - y0) / 12) % 2 ? 0xff8fa3ad : 0xff9db0ba;
}

}  // namespace

Surface showPage(const SheetPlan& plan, Drawings& drawings, Faults& faults) {
    auto names = namesOf(plan);
    std::vector<Shown> all;
    for (size_t i = 0; i < plan.pictures.size(); ++i)
        for (int frame = 0; frame < plan.pictures[i].frames; ++frame) try {
                auto picture = draw(plan.pictures[i], frame, drawings);
                auto size = " " + std::to_string(picture.width()) + "x" + std::to_string(picture.height());
                all.push_back({names[i][static_cast<size_t>(frame)] + (frame ? "" : size),
                               smaller(picture, plan.pictures[i].frames > 1 ? largestFrame : largestPicture),
                               plan.pictures[i].frames > 1});
            } catch (const Fault& fault) {
                faults.add(fault);
                break;
            }

    struct Place {
        int x, y;
    };
    std::vector<Place> places;
    int x = gap, y = gap, rowHeight = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        int width = std::max(all[i].pixels.width(), all[i].clip ? 0 : 11 + 7 * int(all[i].name.size()));
        bool change = i > 0 && all[i].clip != all[i - 1].clip;
        bool newClip = all[i].clip && all[i].name.find(' ') != std::string::npos;
        if (x > gap && (x + width + gap > pageWidth || change || newClip)) {
            x = gap;
            y += rowHeight + caption + gap;
            rowHeight = 0;
        }
        places.push_back({x, y});
        x += width + gap;
        rowHeight = std::max(rowHeight, all[i].pixels.height());
    }
    Surface page(pageWidth, std::min(30000, y + rowHeight + caption + gap));
    std::fill_n(page.row(0), page.size(), 0xff5c6f7b);
    for (size_t i = 0; i < all.size(); ++i) {
        if (places[i].y + all[i].pixels.height() > page.height()) break;
        checkered(page, places[i].x, places[i].y, all[i].pixels.width(), all[i].pixels.height());
        page.paint(all[i].pixels, places[i].x, places[i].y);
    }
    auto pen = page.pen();
    cairo_select_font_face(pen.get(), "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen.get(), 12);
    cairo_set_source_rgb(pen.get(), 1, 1, 1);
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i].clip && all[i].name.find(' ') == std::string::npos) continue;
        cairo_move_to(pen.get(), places[i].x, places[i].y + all[i].pixels.height() + 15);
        cairo_show_text(pen.get(), all[i].name.c_str());
    }
    return page;
}

}  // namespace bake
