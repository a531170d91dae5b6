#include "activities/frog/WheelChoice.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"

namespace game::frog {

namespace {

constexpr double CARD_SHRINK = 1.2;
constexpr double CROAK_SECONDS = 5;

}  // namespace

WheelChoice::WheelChoice(const Supplies& supplies, Clock& clock, const SkeletonSpritePtr& frog,
                         std::function<void(int)> onChosen)
    : supplies_(supplies), clock_(clock), onChosen_(std::move(onChosen)) {
    std::vector<DisplayPtr> cards;
    for (const TexturePtr& texture : supplies.sheet.textures("play_")) {
        const ContainerPtr card = NamedContainer(std::to_string(cards.size()));
        card->addChild(Scaled(std::make_shared<Image>(texture), 1 / CARD_SHRINK));
        OnTap(life_, card, [this, wheel = static_cast<int>(cards.size())] { Choose(wheel); });
        cards.push_back(card);
    }
    strip_ = std::make_shared<CardsGrid>(cards, CardsGrid::Layout{.grid_height = 0.3,
                                                                  .starting_y = 0.3,
                                                                  .num_rows = 1,
                                                                  .num_cols = 1,
                                                                  .slideTime = 0.3,
                                                                  .xPartialItemMargin = 0.25,
                                                                  .resizeOnScroll = true});
    strip_->DisableFullScreenTouchTracking();
    OnTap(life_, frog, [this] { Choose(static_cast<int>(strip_->GetCurrentPage())); });
}

void WheelChoice::Open(Container& layer) {
    layer.addChild(strip_);
    isOpen_ = true;
    PlayFrogVoiceSound();
}

void WheelChoice::Choose(int wheel) {
    if (!std::exchange(isOpen_, false)) return;
    croaking_.end();
    frogVoice_ = {};
    onChosen_(wheel);
}

void WheelChoice::PlayFrogVoiceSound() {
    clock_.tween(croaking_.anew(), CROAK_SECONDS).repeat(0).repeated([this] {
        frogVoice_ = supplies_.voice.Play();
    });
}

}  // namespace game::frog
