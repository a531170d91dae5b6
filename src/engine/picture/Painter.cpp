#include "engine/picture/Painter.h"

#include "engine/display/Stage.h"
#include "engine/draw/GlPainter.h"

namespace engine {

namespace {

Painter* open_ = nullptr;

}  // namespace

Painter* Painter::current() { return open_; }

Painter::Painter() { open_ = this; }

Painter::~Painter() {
    if (open_ == this) open_ = nullptr;
}

BitmapPtr Painter::picture(Stage& stage) {
    return std::make_shared<Bitmap>(int(stage.stageWidth()), int(stage.stageHeight()));
}

std::unique_ptr<Painter> Painter::open(Screen screen, double stageWidth, double stageHeight,
                                       const std::string& title) {
    if (screen == Screen::none) return std::make_unique<Painter>();
    return std::make_unique<GlPainter>(screen == Screen::invisible, stageWidth, stageHeight, title);
}

}  // namespace engine
