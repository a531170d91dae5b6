#include "framework/stage/widgets/ToggleButtonCounter.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"

namespace game {

namespace {

constexpr double BADGE_SHARE = 0.25;  // of the button's width

Store& Counts() { return GlobalGameInfo::Instance().setting().appSettingObject(); }

}  // namespace

ToggleButtonCounter::ToggleButtonCounter(const std::string& counter, const TexturePtr& texture_off,
                                         const TexturePtr& texture_on, unsigned max_count,
                                         AtlasPtr numbersAtlas)
    : key_(counter),
      max_(max_count),
      numbers_(std::move(numbersAtlas)),
      button_(std::make_shared<ToggleButton>(texture_off, texture_on)) {
    name = counter;
    addChild(button_);
    if (Counts().get(key_).missing()) Counts().set(key_, max_);
    Refresh();
}

bool ToggleButtonCounter::DecreaseCounter() {
    if (count_ == 0) return false;
    Write(count_ - 1);
    return true;
}

void ToggleButtonCounter::IncreseCounter(unsigned value) { Write(count_ + value); }

void ToggleButtonCounter::ResetCounter() { Write(max_); }

void ToggleButtonCounter::Refresh() {
    count_ = static_cast<unsigned>(Counts().get(key_).toWhole());
    ShowBadge();
}

void ToggleButtonCounter::Write(unsigned count) {
    count_ = count;
    Counts().set(key_, count_);
    Counts().flush();
    ShowBadge();
}

void ToggleButtonCounter::ShowBadge() {
    if (badge_) badge_->removeFromParent();
    if (count_ == 0) return;
    const std::string picture = count_ < 10 ? "dot_" + std::to_string(count_) : "dot_9_plus";
    const TexturePtr texture = WantedPicture(*numbers_, picture, "The sheet of the button " + name);
    if (!texture) return;
    if (!badge_) {
        badge_ = std::make_shared<Image>(texture);
        badge_->name = "CounterImage";
        badge_->setScale(BADGE_SHARE * button_->width() / badge_->width());
        badge_->setPlace(button_->width() - badge_->width(), button_->height() - badge_->height());
    }
    badge_->setTexture(texture);
    addChild(badge_);
}

}  // namespace game
