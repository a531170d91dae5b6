#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/picture/Texture.h"

namespace engine {

enum class Align { left, centre, right, top, bottom };

struct TextFormat {
    std::string font{};  // any name gives the bundled font
    double size = 24;
    unsigned colour = 0;
    Align across = Align::centre;
    Align down = Align::centre;

    bool operator==(const TextFormat&) const = default;
};

/// A text in a box.
class TextField : public DisplayObject {
public:
    TextField(double width, double height, std::string text = "", TextFormat format = {});

    const std::string& text() const { return text_; }
    void setText(std::string text);
    const TextFormat& format() const { return format_; }
    void setShrinkToFit(bool shrink);  // smaller letters when the box is too small
    void setSizeToText(bool size);     // the box takes the text's size; only line breaks end a line
    Rect textBounds() const;           // in its own space

    Rect ownBounds() const override;
    void setWidth(double width) override;  // of the box: the letters keep their size
    void setHeight(double height) override;
    std::string_view className() const override { return "TextField"; }
    void dispose() override;
    void draw(Painter& painter) override;

protected:
    /// The text's lines in their places.
    struct Line {
        std::string text;
        double x, y, width;
    };
    struct Layout {
        double size = 0, lineHeight = 0;  // of the letters, shrunk if need be
        std::vector<Line> lines;
        Rect bounds;
    };
    const Layout& layout() const;

private:
    void layOut() const;
    void changeText();

    double width_, height_;
    std::string text_;
    TextFormat format_;
    bool shrink_ = false, sizeToText_ = false;
    // Made when somebody asks.
    mutable Layout layout_;
    mutable bool laidOut_ = false;
    TexturePtr picture_;  // white letters, coloured as they are drawn
};

using TextFieldPtr = std::shared_ptr<TextField>;

}  // namespace engine
