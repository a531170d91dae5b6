#include "framework/stage/widgets/NumberSprite.h"

#include <cmath>

namespace game {

namespace {

constexpr double ROLL_SECONDS = 0.3;

}  // namespace

NumberSprite::NumberSprite(const std::vector<TexturePtr>& digitTexturesVector, const std::string& value,
                           unsigned color)
    : source_(std::make_shared<Container>()) {
    if (digitTexturesVector.empty()) throw Error("No digits to show a number with");
    cellWidth_ = digitTexturesVector.front()->width();
    cellHeight_ = digitTexturesVector.front()->height();
    for (const TexturePtr& texture : digitTexturesVector) {
        const auto digit = std::make_shared<Image>(texture);
        digit->setTint(color);
        digit->setY(cellHeight_ * source_->childCount());
        source_->addChild(digit);
    }
    DrawStrip();
    UpdateSprite(value);
}

void NumberSprite::DrawStrip() {
    strip_ = std::make_unique<RenderTexture>(
        static_cast<int>(std::ceil(cellWidth_)),
        static_cast<int>(std::ceil(cellHeight_ * (source_->childCount() + 1))));
    strip_->draw(*source_, Matrix{.ty = cellHeight_});
    strip_->lost.listen(life(), [this] { UpdateSprite(std::string(text_), false, true); });
    for (const ImagePtr& digit : digits_) digit->setTexture(strip_->texture());
}

void NumberSprite::UpdateSprite(const std::string& number, bool useTween, bool contextRestore) {
    if (contextRestore) DrawStrip();
    text_ = number;
    rolls_.end();
    for (std::size_t place = 0; place < number.size(); ++place) {
        const char letter = number[place];
        Show(place, letter >= '0' && letter <= '9' ? letter - '0' : 0, useTween);
    }
    while (digits_.size() > number.size()) {
        removeChild(digits_.back());
        digits_.pop_back();
    }
    setMask(std::make_shared<Quad>(cellWidth_ * static_cast<double>(number.size()), cellHeight_));
    if (useTween) frame.listen(frames_.anew(), [this](double seconds) { rolling_.advance(seconds); });
}

void NumberSprite::Show(std::size_t place, int digit, bool useTween) {
    if (place == digits_.size()) {
        const auto image = std::make_shared<Image>(strip_->texture());
        image->setX(cellWidth_ * static_cast<double>(place));
        addChild(image);
        digits_.push_back(image);
    }
    const double y = -cellHeight_ * (digit + 1);
    if (useTween)
        rolling_.tween(rolls_, *digits_[place], ROLL_SECONDS).y(y);
    else
        digits_[place]->setY(y);
}

Rect NumberSprite::boundsBy(const Matrix& matrix) const {
    return matrix.bounds({0, 0, cellWidth_ * static_cast<double>(text_.size()), cellHeight_});
}

void NumberSprite::dispose() {
    Container::dispose();
    digits_.clear();
    strip_->texture()->release();
    source_->dispose();
}

}  // namespace game
