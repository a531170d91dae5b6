#include "engine/display/RenderTexture.h"

#include <cmath>

#include "engine/display/Stage.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Pixels.h"

namespace engine {

RenderTexture::RenderTexture(int width, int height) {
    const Rect all{0, 0, double(width), double(height)};
    texture_.reset(new Texture(std::make_shared<Texture::Pixels>(width, height, nullptr), all, all));
    if (auto* painter = Painter::current()) painter->graphicsLost.listen(life_, [this] { lost.tell(); });
}

void RenderTexture::draw(DisplayObject& object) { draw(object, object.matrix()); }

void RenderTexture::draw(DisplayObject& object, const Matrix& matrix) {
    if (texture_->released()) return;
    if (auto* painter = Painter::current()) painter->drawInto(*texture_->pixels(), object, matrix);
    Painter::askForPicture();
}

void RenderTexture::clear(std::uint32_t colour) {
    if (texture_->released()) return;
    if (auto* painter = Painter::current()) painter->clear(*texture_->pixels(), colour);
    Painter::askForPicture();
}

BitmapPtr RenderTexture::picture() const {
    auto* painter = Painter::current();
    if (BitmapPtr drawn = painter && !texture_->released() ? painter->read(*texture_->pixels()) : nullptr)
        return drawn;
    return std::make_shared<Bitmap>(int(texture_->width()), int(texture_->height()));
}

BitmapPtr pictureOf(DisplayObject& object) {
    const auto* stage = dynamic_cast<Stage*>(&object);
    const DisplayObject* top = &object;
    while (top->parent()) top = top->parent();
    const Matrix toTop = object.matrixTo(*top);
    const Rect place = stage ? Rect{0, 0, stage->stageWidth(), stage->stageHeight()} : object.boundsBy(toTop);
    // A hair over a whole pixel is no pixel more.
    const int width = int(std::ceil(place.width - 0.001)), height = int(std::ceil(place.height - 0.001));
    if (width <= 0 || height <= 0) return std::make_shared<Bitmap>(0, 0);
    RenderTexture picture(width, height);
    if (stage) picture.clear(0xff000000 | stage->colour);
    picture.draw(object, Matrix{1, 0, 0, 1, -place.x, -place.y} * toTop);
    return picture.picture();
}

}  // namespace engine
