#include "activities/whack_levels/ThorHammer.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/whack_levels/Board.h"
#include "engine/display/Filter.h"

namespace game::whack_levels {

namespace {

constexpr double THUNDER_FPS = 12;
constexpr unsigned GREY = 0x7F7E7E;
constexpr double GREY_STRENGTH = 0.7, BLUE_STRENGTH = 0.4;

}  // namespace

ThorHammer::ThorHammer(const Supplies& supplies, Effects& effects, Clock& juggler,
                       CoinsCounterPtr coinsCounter, std::function<void()> onTap)
    : sound_(supplies.sounds.thunder),
      effects_(effects),
      juggler_(juggler),
      coinsCounter_(std::move(coinsCounter)),
      price_(supplies.main.MakeImage("hammer_price")),
      thunder_(OverStage(supplies.thunder.MakeClip("thunder", THUNDER_FPS))) {
    const ImagePtr face = supplies.main.MakeImage("thor_hammer");
    price_->setPlace((face->width() - price_->width()) / 2, face->height() - price_->height());
    price_->setVisible(false);
    button_->addChild(face);
    button_->addChild(price_);
    button_->setScale(DesignScale());
    const double margin = button_->width() / 7;
    button_->setPlace(StageWidth() - button_->width() - margin, StageHeight() - button_->height() - margin);
    OnTap(life_, button_, std::move(onTap));
    // Coins come from moles, videos and the shop, and some of them land late.
    button_->frame.listen(life_, [this] { ShowWhetherToBeHad(); });
}

void ThorHammer::HideThorHammer() {
    if (IsThundering()) EndThunder();
    button_->removeFromParent();
}

bool ThorHammer::IsToBeHad() const {
    return isAllowed_ && !IsThundering() && (available_ > 0 || coinsCounter_->Value() >= THOR_HAMMER_PRICE);
}

void ThorHammer::ShowWhetherToBeHad() {
    if (isGrey_ != IsToBeHad()) return;
    isGrey_ = !isGrey_;
    button_->setFilter(isGrey_ ? Filter::tint(GREY, GREY_STRENGTH) : nullptr);
}

bool ThorHammer::Strike() {
    if (!IsToBeHad()) return false;
    if (available_ > 0)
        --available_;
    else
        coinsCounter_->Spend(THOR_HAMMER_PRICE);
    price_->setVisible(available_ == 0);
    sound_.Play();
    effects_.Flash(Board::THUNDER_BLUE, BLUE_STRENGTH, thunderSeconds());
    effects_.layer()->addChild(thunder_);
    thunder_->stop();
    thunder_->play();
    juggler_.add(thundering_, *thunder_);
    juggler_.call(thundering_, thunderSeconds(), [this] { EndThunder(); });
    return true;
}

void ThorHammer::EndThunder() {
    thundering_.end();
    thunder_->removeFromParent();
}

}  // namespace game::whack_levels
