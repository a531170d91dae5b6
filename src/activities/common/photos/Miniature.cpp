#include "activities/common/photos/Miniature.h"

#include <cmath>

#include "engine/display/RenderTexture.h"

namespace game {

namespace {

int Pixels(double length) { return static_cast<int>(std::lround(length)); }

}  // namespace

TexturePtr Miniature(DisplayObject& object, double height) {
    // In two steps, so that the mipmaps are a copy's, which goes, and not those of the object's sheets.
    const Rect all = object.ownBounds();
    RenderTexture whole(Pixels(all.width), Pixels(all.height));
    whole.draw(object, {.tx = -all.x, .ty = -all.y});
    const auto copy = std::make_shared<Image>(whole.texture());
    copy->setSmoothing(Smoothing::trilinear);

    RenderTexture small(Pixels(all.width * height / all.height), Pixels(height));
    copy->setWidth(small.texture()->width());
    copy->setHeight(small.texture()->height());
    small.draw(*copy);
    return Texture::from(small.picture());  // unlike the drawn one, it outlives the graphics context
}

}  // namespace game
