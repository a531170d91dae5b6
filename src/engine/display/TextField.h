#pragma once

#include "engine/display/DisplayObject.h"

namespace engine {

enum class Align { left, centre, right, top, bottom };

struct TextFormat {
    std::string font;  // any name gives the bundled font
    double size = 24;
    unsigned colour = 0;
    Align across = Align::centre;
    Align down = Align::centre;
};

/// A text in a box.
class TextField : public DisplayObject {
public:
    TextField(double width, double height, std::string text = "", TextFormat format = {});

    const std::string& text() const { return text_; }
    void setText(std::string text);
    const TextFormat& format() const { return format_; }
    void setFormat(TextFormat format);
    void setWrap(bool wrap);  // on by default
    void setShrinkToFit(bool shrink);
    void setSizeToText(bool size);  // the box takes the text's size
    Rect textBounds() const;

    Rect ownBounds() const override { return {0, 0, width_, height_}; }
    void setWidth(double width) override;  // of the box: the letters keep their size
    void setHeight(double height) override;
    std::string_view className() const override { return "TextField"; }
    void dispose() override;
    void draw(Painter& painter) override;

private:
    void layOut();

    double width_, height_;
    std::string text_;
    TextFormat format_;
    bool wrap_ = true, shrink_ = false, sizeToText_ = false;
    struct Line;
    std::shared_ptr<class Texture> picture_;  // of the whole text
    Rect textBounds_;
};

}  // namespace engine
