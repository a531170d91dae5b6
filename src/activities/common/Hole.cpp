/*
 * Keeps the two pictures of a hole, its back and its lip, and puts figures between them. The order
 * of the parent's children does the hiding, so Attach has to come before Lower and
 * BringCloseImageToFront, which find the parent through the back picture.
 */
#include "activities/common/Hole.h"

#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

Hole::Hole(const NeededSheet& sheet, AssetsPositionerInfo& holesMatrix, const std::string& textureName,
           const std::string& position)
    : image_(sheet.MakeImage(textureName)), closeImage_(sheet.MakeImage(textureName + "_1")) {
    holesMatrix.InsertObjectInPosition(position, image_, false);
    closeImage_->setScale(image_->scale());
    closeImage_->setWidth(image_->width());
    closeImage_->setPlace(image_->x(), image_->bounds().bottom() - closeImage_->height());
}

void Hole::Attach(Container& sprite) const {
    sprite.addChild(image_);
    sprite.addChild(closeImage_);
}

void Hole::BringCloseImageToFront() const { image_->parent()->addChild(closeImage_); }

ContainerPtr Hole::Lower(const DisplayPtr& figure, double cutShare) const {
    const Rect hole = image_->bounds();
    const double width = figure->width(), height = figure->height();
    const auto sprite = std::make_shared<Container>();
    sprite->touchable = false;
    // For a hole at y 100 that is 50 high, a share of 0.8 and a figure 60 high, this gives 100 +
    // 40 - 60 = 80. The window below ends at the sprite's own y of 60, which is the cut line at
    // 140.
    sprite->setPlace(hole.centre().x - width / 2, hole.y + cutShare * hole.height - height);
    figure->setPlace(0, height);
    sprite->addChild(figure);

    const auto window = std::make_shared<Quad>(3 * width, 2 * height);  // roomy: a rise may overshoot
    window->setPlace(-width, -height);
    sprite->setMask(window);

    image_->parent()->addChild(sprite);
    // The sprite was just added on top, so the lip has to go before it again.
    BringCloseImageToFront();
    return sprite;
}

}  // namespace game
