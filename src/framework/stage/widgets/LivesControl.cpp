#include "framework/stage/widgets/LivesControl.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

LivesControl::LivesControl(const std::string& owner, const TexturePtr& textureOn,
                           const TexturePtr& textureOff, unsigned numLives, double width, double height)
    : numLives_(numLives),
      stored_("currentValue", numLives, Loop::current().stores().named(owner + "_LivesControl")),
      count_(std::min(unsignedFrom(stored_.value().toNumber()), numLives)) {
    for (unsigned i = 0; i < numLives; ++i) {
        const auto icon = std::make_shared<Clip>(std::vector{textureOn, textureOff}, 1);
        icon->setScale(GlobalGameInfo::Instance().scale());
        const double space = (width - numLives * icon->width()) / (numLives + 1);
        icon->setPlace(space + i * (icon->width() + space), (height - icon->height()) / 2);
        addChild(icon);
        icons_.push_back(icon);
    }
    ShowCount();
}

void LivesControl::Reset() { Keep(numLives_); }

bool LivesControl::Increment() {
    if (count_ == numLives_) return false;
    Keep(count_ + 1);
    return true;
}

bool LivesControl::Decrement() {
    if (count_ > 0) Keep(count_ - 1);
    return count_ > 0;
}

void LivesControl::Keep(unsigned count) {
    count_ = count;
    stored_.SetValue(count);
    ShowCount();
}

void LivesControl::ShowCount() {
    for (unsigned i = 0; i < numLives_; ++i) icons_[i]->setCurrentFrame(i < count_ ? 0 : 1);
}

}  // namespace game
