#include "engine/display/TextField.h"

#include <cmath>

#include "engine/display/Letters.h"
#include "engine/picture/Painter.h"

namespace engine {

namespace {

double aligned(Align align, double free) {
    if (align == Align::centre) return free / 2;
    return align == Align::right || align == Align::bottom ? free : 0;
}

/// Without the blanks that a line may end in.
std::string_view withoutEnd(std::string_view line) { return line.substr(0, line.find_last_not_of(' ') + 1); }

}  // namespace

TextField::TextField(double width, double height, std::string text, TextFormat format)
    : width_(width), height_(height), text_(std::move(text)), format_(std::move(format)) {}

void TextField::changeText() {
    laidOut_ = false;
    picture_ = nullptr;
    changed();
}

void TextField::setText(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    changeText();
}

void TextField::setShrinkToFit(bool shrink) {
    if (std::exchange(shrink_, shrink) != shrink) changeText();
}

void TextField::setSizeToText(bool size) {
    if (std::exchange(sizeToText_, size) != size) changeText();
}

Rect TextField::textBounds() const { return layout().bounds; }

Rect TextField::ownBounds() const {
    if (sizeToText_) return {0, 0, layout().bounds.width, layout().bounds.height};
    return {0, 0, width_, height_};
}

void TextField::setWidth(double width) {
    width_ = scaleX() == 0 ? width : width / std::abs(scaleX());
    changeText();
}

void TextField::setHeight(double height) {
    height_ = scaleY() == 0 ? height : height / std::abs(scaleY());
    changeText();
}

const TextField::Layout& TextField::layout() const {
    if (!std::exchange(laidOut_, true)) layOut();
    return layout_;
}

void TextField::layOut() const {
    layout_ = {};
    std::vector<std::string> lines;
    double widest = 0;
    const auto fits = [&](double size) {
        const Letters& letters = Letters::ofSize(size);
        lines = letters.lines(text_, sizeToText_ ? 0 : width_);
        widest = 0;
        for (const std::string& line : lines) widest = std::max(widest, letters.width(withoutEnd(line)));
        layout_.lineHeight = letters.lineHeight();
        return widest <= width_ && double(lines.size()) * layout_.lineHeight <= height_;
    };
    double size = std::max(1.0, std::round(format_.size));
    if (!fits(size) && shrink_ && !sizeToText_) {
        double tooLarge = size;
        for (size = 1; tooLarge - size > 1;) {
            const double middle = std::floor((size + tooLarge) / 2);
            (fits(middle) ? size : tooLarge) = middle;
        }
        fits(size);
    }
    layout_.size = size;

    const double high = double(lines.size()) * layout_.lineHeight;
    const double boxWidth = sizeToText_ ? widest : width_, boxHeight = sizeToText_ ? high : height_;
    double y = std::round(aligned(format_.down, boxHeight - high));
    layout_.bounds = {std::round(aligned(format_.across, boxWidth - widest)), y, widest, high};
    for (std::string& line : lines) {
        const double width = Letters::ofSize(size).width(withoutEnd(line));
        const double x = std::round(aligned(format_.across, boxWidth - width));
        layout_.lines.push_back({std::move(line), x, y, width});
        y += layout_.lineHeight;
    }
}

void TextField::dispose() {
    picture_ = nullptr;
    DisplayObject::dispose();
}

void TextField::draw(Painter& painter) {
    // Letters may reach over their lines' edges.
    const Rect place = layout().bounds.grown(std::ceil(layout().size / 4));
    if (layout_.bounds.empty()) return;
    if (!picture_) {
        auto letters = std::make_shared<Bitmap>(int(std::ceil(place.width)), int(std::ceil(place.height)));
        for (const Line& line : layout_.lines)
            Letters::ofSize(layout_.size).write(*letters, line.text, line.x - place.x, line.y - place.y);
        picture_ = Texture::from(letters);
    }
    painter.picture(*picture_, {place.x, place.y, picture_->width(), picture_->height()},
                    Paint{format_.colour});
}

}  // namespace engine
