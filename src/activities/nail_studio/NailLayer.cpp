#include "activities/nail_studio/NailLayer.h"

#include <cmath>

#include "framework/stage/display/Display.h"

namespace game::nail_studio {

namespace {

constexpr double MASK_THRESHOLD = 0.3;

}  // namespace

NailLayer::NailLayer(const Image& nailPicture, const TexturePtr& shine)
    : size_{nailPicture.width(), nailPicture.height()},
      paint_(static_cast<int>(std::ceil(size_.x)), static_cast<int>(std::ceil(size_.y))) {
    name = "content";
    setPlace(nailPicture.x(), nailPicture.y());
    const ImagePtr shape = Utils::CreateImage(nailPicture.texture(), 0, 0, size_.x, size_.y);
    shape->name = "mask";
    shape->setMaskThreshold(MASK_THRESHOLD);
    setMask(shape);

    addChild(std::make_shared<Image>(paint_.texture()));
    children().back()->name = "render";
    if (shine) {
        addChild(Utils::CreateImage(shine, 0, 0, size_.x, size_.y));
        children().back()->name = "shine";
    }
    addChild(stickers_);

    Loop::current().left.listen(life(), [this] { keptPaint_ = paint_.picture(); });
    paint_.lost.listen(life(), [this] { RestorePaint(); });
}

void NailLayer::Paint(Image& stamp, Point corner) {
    stamp.setPlace(corner.x - x(), corner.y - y());
    paint_.draw(stamp);
}

void NailLayer::SetPattern(const ImagePtr& pattern) {
    if (pattern_) pattern_->dispose();
    pattern_ = pattern;
    if (!pattern) return;
    pattern->setPlace(0, 0);
    addChildAt(pattern, 1);
}

void NailLayer::AddSticker(const DisplayPtr& sticker) {
    sticker->setPlace(sticker->x() - x(), sticker->y() - y());
    stickers_->addChild(sticker);
}

void NailLayer::RestorePaint() {
    paint_.clear();
    if (keptPaint_) paint_.draw(*std::make_shared<Image>(Texture::from(keptPaint_)));
}

}  // namespace game::nail_studio
