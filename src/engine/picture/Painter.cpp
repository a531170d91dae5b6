#include "engine/picture/Painter.h"

namespace engine {

namespace {

Painter* open_ = nullptr;

}  // namespace

Painter* Painter::current() { return open_; }

Painter::Painter() { open_ = this; }

Painter::~Painter() {
    if (open_ == this) open_ = nullptr;
}

}  // namespace engine
