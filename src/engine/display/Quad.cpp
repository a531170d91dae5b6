#include "engine/display/Quad.h"

#include "engine/picture/Painter.h"

namespace engine {

Quad::Quad(double width, double height, unsigned colour) : width_(width), height_(height), colour_(colour) {}

void Quad::setColour(unsigned colour) {
    if (colour == colour_) return;
    colour_ = colour;
    changed();
}

void Quad::draw(Painter& painter) { painter.rectangle(ownBounds(), colour_); }

}  // namespace engine
