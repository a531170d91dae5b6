#include "activities/common/photos/Miniature.h"

#include <cmath>

namespace game {

namespace {

int Pixels(double length) { return static_cast<int>(std::lround(length)); }

}  // namespace

TexturePtr Miniature(DisplayObject& object, double height) {
    return Texture::from(DrawnMiniature(object, height)->picture());
}

std::unique_ptr<RenderTexture> DrawnMiniature(DisplayObject& object, double height) {
    // In two steps, so that the mipmaps are a copy's, which goes, and not those of the object's sheets.
    const Rect all = object.ownBounds();
    RenderTexture whole(Pixels(all.width), Pixels(all.height));
    whole.draw(object, {.tx = -all.x, .ty = -all.y});
    const auto copy = std::make_shared<Image>(whole.texture());
    copy->setSmoothing(Smoothing::trilinear);

    auto small = std::make_unique<RenderTexture>(Pixels(all.width * height / all.height), Pixels(height));
    copy->setWidth(small->texture()->width());
    copy->setHeight(small->texture()->height());
    small->draw(*copy);
    return small;
}

}  // namespace game
