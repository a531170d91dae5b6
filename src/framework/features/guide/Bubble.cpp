#include "framework/features/guide/Bubble.h"

namespace game {

namespace {

constexpr double CONTENT_SHARE = 0.8;  // of the background's width and height

}  // namespace

Bubble::Bubble(const Xml& xml) : textureName_(xml.attribute("texture_name")) {
    name = "Bubble";
    dim_.InitFromXml(xml, 1, 1, Loop::current().stage());
    setPivot(xml.number("pivot_x"), xml.number("pivot_y"));
}

void Bubble::Init() {
    removeChildren();
    background_ = std::make_shared<Image>(atlas_ ? atlas_->texture(textureName_) : nullptr);
    addChild(background_);
    dim_.InitDisplayObjectDims(*this);
    fullScale_ = {scaleX(), scaleY()};
}

void Bubble::SetContent(const DisplayPtr& content) {
    RemoveContent();
    addChild(content);
    const Rect size = content->ownBounds(), room = background_->ownBounds();
    if (size.width <= 0 || size.height <= 0) return;
    content->setPivot(size.x + size.width / 2, size.y + size.height / 2);
    content->setScale(CONTENT_SHARE * std::min(room.width / size.width, room.height / size.height));
    content->setPlace(room.width / 2, room.height / 2);
}

void Bubble::RemoveContent() {
    while (childCount() > 1) removeChildAt(1);
}

void Bubble::Show(bool animate) {
    Clock& clock = Loop::current().clock();
    popping_.end();
    setPlace(dim_.x, dim_.y);
    setScale(animate ? 0 : fullScale_.x, animate ? 0 : fullScale_.y);
    if (animate) clock.tween(popping_, *this, 1, easeOutElastic).scaleX(fullScale_.x).scaleY(fullScale_.y);
    clock.tween(bobbing_.anew(), *this, 1).y(y() - 1).repeat(0).reverse();
}

void Bubble::Hide(bool animate) {
    popping_.end();
    if (!animate) return setScale(0);
    Loop::current().clock().tween(popping_, *this, 0.7, easeInBack).scaleX(0).scaleY(0);
}

}  // namespace game
