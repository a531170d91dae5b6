#pragma once

#include "engine/display/DisplayObject.h"

namespace engine {

/// A rectangle of one colour.
class Quad : public DisplayObject {
public:
    Quad(double width, double height, unsigned colour = 0xffffff);

    unsigned colour() const { return colour_; }
    void setColour(unsigned colour);

    Rect ownBounds() const override { return {0, 0, width_, height_}; }
    std::string_view className() const override { return "Quad"; }
    void draw(Painter& painter) override;

private:
    double width_, height_;
    unsigned colour_;
};

}  // namespace engine
