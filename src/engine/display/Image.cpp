#include "engine/display/Image.h"

#include "engine/picture/Painter.h"

namespace engine {

Image::Image(TexturePtr texture)
    : texture_(std::move(texture)),
      width_(texture_ ? texture_->width() : 0),
      height_(texture_ ? texture_->height() : 0) {}

void Image::setTexture(TexturePtr texture) {
    if (texture == texture_) return;
    const bool first = !texture_;
    texture_ = std::move(texture);
    if (first) readjustSize();
    changed();
}

void Image::readjustSize() {
    if (!texture_) return;
    width_ = texture_->width();
    height_ = texture_->height();
    changed();
}

void Image::setTint(unsigned colour) {
    if (std::exchange(tint_, colour) != colour) changed();
}

void Image::setSmoothing(Smoothing smoothing) {
    if (std::exchange(smoothing_, smoothing) != smoothing) changed();
}

void Image::setMaskThreshold(double threshold) {
    if (std::exchange(maskThreshold_, threshold) == threshold) return;
    setMasksByAlpha(threshold >= 0);
    changed();
}

void Image::draw(Painter& painter) {
    if (texture_) painter.picture(*texture_, {0, 0, width_, height_}, {tint_, 1, smoothing_});
}

}  // namespace engine
