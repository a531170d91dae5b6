/*
 * Scales an image to the largest size that fits a rectangle, keeping its proportions, and places
 * it there.
 */
#include "framework/base/assets/ImageRect.h"

namespace game {

ImageRect::ImageRect(double x, double y, double width, double height) : rect_{x, y, width, height} {}

void ImageRect::InsertImage(DisplayObject& image, double rectScale, int hAlignment, int vAlignment) const {
    const Rect target{rect_.x * rectScale, rect_.y * rectScale, rect_.width * rectScale,
                      rect_.height * rectScale};
    // A rectangle of 200 x 100 at 0, 0 with rectScale 2 gives a target of 400 x 200. A 100 x 100
    // image gets min(4, 2) = 2, becomes 200 x 200 and, centered, lands at x 100, y 0.
    const double fit = std::min(target.width / image.width(), target.height / image.height());
    const double width = image.width() * fit, height = image.height() * fit;
    image.setWidth(width);
    image.setHeight(height);

    if (hAlignment != HORIZINTAL_CENTER) throw Error("Invalid value!");
    image.setX(target.x + (target.width - width) / 2);
    if (vAlignment == VETRICAL_CENTER) {
        image.setY(target.y + (target.height - height) / 2);
    } else if (vAlignment == VETRICAL_BOTTOM) {
        image.setY(target.y + target.height - height);
    } else {
        throw Error("Invalid value!");
    }
}

}  // namespace game
