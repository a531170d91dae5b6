#include "racing/timed/CoinsTab.h"

#include "activities/common/Placing.h"

namespace game::timed {

namespace {

constexpr double MARGIN = 25;       // stage pixels
constexpr double DIGITS_LEFT = 40;  // in the tab

}  // namespace

CoinsTab::CoinsTab(const NeededSheet& sheet)
    : tab_(sheet.MakeImage("play_coins_tab")),
      digits_(std::make_shared<NumberSprite>(sheet.textures("num_"))) {
    digits_->name = "coins_number";
    digits_->setPlace(DIGITS_LEFT, 0.05 * tab_->height());
    addChild(tab_);
    addChild(digits_);
    setScale(DesignScale());
    setPlace(MARGIN, MARGIN);
}

void CoinsTab::Show(unsigned coins, bool roll) {
    digits_->UpdateSprite(std::to_string(coins), roll);
    const double room = 0.95 * (tab_->width() - DIGITS_LEFT);
    Resize(*digits_, std::min(digits_->ownBounds().width, room), 0.9 * tab_->height());
}

}  // namespace game::timed
