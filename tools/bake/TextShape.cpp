#include "TextShape.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <mutex>

#include "Color.h"
#include "Recipe.h"
#include "Surface.h"

namespace bake {
namespace {

constexpr double size = 100;
constexpr const char* font = "Andika";

void checkFont(const Where& where) {
    static const bool present = [] {
        auto* pattern = FcNameParse(reinterpret_cast<const FcChar8*>(font));
        auto* set = FcObjectSetBuild(FC_FAMILY, nullptr);
        auto* list = FcFontList(nullptr, pattern, set);
        bool any = list && list->nfont > 0;
        FcFontSetDestroy(list);
        FcObjectSetDestroy(set);
        FcPatternDestroy(pattern);
        return any;
    }();
    if (!present) throw Fault(where, "the font Andika is missing (Debian package fonts-sil-andika)");
}

}  // namespace

TextShape::TextShape(const std::string& text, const std::map<std::string, std::string>& values,
                     const Where& where)
    : text_(text), where_(where) {
    if (text.empty()) throw Fault(where, "a text reads text:5");
    checkFont(where);
    for (auto& [name, value] : values) {
        if (name == "paint") {
            auto colors = split(value, ',');
            top_ = colors[0];
            bottom_ = colors.size() > 1 ? colors[1] : "";
        } else if (name == "fat") {
            fat_ = number(value, where);
        } else {
            throw Fault(where, "a text knows paint= and fat=, not " + name + "=");
        }
    }
    Surface scratch(1, 1);
    auto pen = scratch.pen();
    auto* cr = pen.get();
    path(cr);
    double left, top, right, bottom;
    cairo_path_extents(cr, &left, &top, &right, &bottom);
    // Single digits share one box, so that a row of them stands still while it counts.
    bool digit = text.size() == 1 && text[0] >= '0' && text[0] <= '9';
    cairo_text_extents_t usual;
    cairo_text_extents(cr, "0", &usual);
    if (digit) {
        left = 0;
        right = usual.x_advance;
    }
    double rim = fat_ * size / 2;
    x = left - rim;
    width = right - left + 2 * rim;
    y = std::min(top, usual.y_bearing) - rim;
    height = std::max(bottom, usual.y_bearing + usual.height) + rim - y;
}

void TextShape::path(cairo_t* cr) const {
    cairo_select_font_face(cr, font, CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(cr, size);
    cairo_new_path(cr);
    cairo_move_to(cr, 0, 0);
    cairo_text_path(cr, text_.c_str());
}

void TextShape::paint(cairo_t* cr) const {
    path(cr);
    auto* paint = cairo_pattern_create_linear(0, y, 0, y + height);
    auto first = color(top_, where_), last = bottom_.empty() ? first : color(bottom_, where_);
    cairo_pattern_add_color_stop_rgba(paint, 0, first.r, first.g, first.b, first.a);
    cairo_pattern_add_color_stop_rgba(paint, 1, last.r, last.g, last.b, last.a);
    cairo_set_source(cr, paint);
    cairo_fill_preserve(cr);
    cairo_set_line_width(cr, fat_ * size);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    if (fat_ > 0) cairo_stroke(cr);
    cairo_new_path(cr);
    cairo_pattern_destroy(paint);
}

}  // namespace bake
