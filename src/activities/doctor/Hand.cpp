#include "activities/doctor/Hand.h"

#include "activities/common/Placing.h"
#include "framework/base/assets/ImageRect.h"
#include "framework/stage/display/Display.h"

namespace game::doctor {

namespace {

constexpr const char* WOUND_PREFIX = "w_";
constexpr double HAND_SCALE = 1.5;
constexpr Point WOUND_PLACE{30, 600};  // in the pixels of the hand's picture
constexpr double WOUND_SCALE = 2;
constexpr double SLEEVE_TOP = 0.94;  // of the hand's height: behind its cuff

}  // namespace

Hand::Hand(const NeededSheet& sheet, Container& layer, const Rect& box) : sheet_(sheet), box_(box) {
    if (sheet.has("sleeve")) AddSleeve();
    const ImagePtr hand = Add("hand");
    Resize(*hand, box.width, box.height);
    wound_ = Add(WOUND_PREFIX + std::string("1"));
    wound_->setPlace(WOUND_PLACE.x * hand->scale(), WOUND_PLACE.y * hand->scale());
    wound_->setScale(WOUND_SCALE * hand->scale());

    container_->touchable = false;
    container_->setPivot(box.width / 2, box.height / 2);
    container_->setPlace(box.centre().x, box.centre().y);
    layer.addChild(container_);
}

ImagePtr Hand::Put(std::string_view picture, Point point, double scale) const {
    const ImagePtr image = Add(picture);
    image->setScale(scale * woundScale());
    image->setPlace(wound_->x() + point.x * woundScale(), wound_->y() + point.y * woundScale());
    return image;
}

ImagePtr Hand::Fit(std::string_view picture, const Rect& box) const {
    const ImagePtr image = Add(picture);
    ImageRect(box.x, box.y, box.width, box.height).InsertImage(*image, woundScale());
    image->setPlace(image->x() + wound_->x(), image->y() + wound_->y());
    Utils::AlignPivots(*image);
    return image;
}

void Hand::AddSleeve() {
    const ImagePtr sleeve = Add("sleeve");
    sleeve->setY(SLEEVE_TOP * box_.height);
    Resize(*sleeve, box_.width, StageHeight() - box_.y - sleeve->y());
}

/// Where the wound would grow over the stage's left edge, the hand slides so that the wound's edge stays.
Tween Hand::TweenHand(Clock& clock, Scope& scope, double seconds) const {
    const double woundLeft = box_.x + wound_->x();
    const double growth = (box_.centre().x - woundLeft) * (HAND_SCALE - 1);
    const double slide = growth > woundLeft ? growth : 0;
    return clock.tween(scope, *container_, seconds).scale(HAND_SCALE).x(box_.centre().x + slide);
}

Tween Hand::TweenToNormalHand(Clock& clock, Scope& scope, double seconds) const {
    return clock.tween(scope, *container_, seconds).scale(1).x(box_.centre().x);
}

ImagePtr Hand::Add(std::string_view picture) const {
    const ImagePtr image = Smoothed(sheet_.MakeImage(picture));
    container_->addChild(image);
    return image;
}

}  // namespace game::doctor
