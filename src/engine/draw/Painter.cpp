#include "engine/draw/Painter.h"

namespace engine {

namespace {

Painter* open_ = nullptr;

}  // namespace

Painter* Painter::current() { return open_; }

Painter::Painter() { open_ = this; }

Painter::~Painter() {
    if (open_ == this) open_ = nullptr;
}

BitmapPtr Painter::picture(Stage&) { return nullptr; }

std::unique_ptr<Painter> Painter::open(Screen, double, double, const std::string&) {
    return std::make_unique<Painter>();
}

}  // namespace engine
