#include "activities/helicopter/Basket.h"

#include "activities/common/Placing.h"
#include "activities/helicopter/Catching.h"
#include "framework/features/info/GameInfo.h"

namespace game::helicopter {

namespace {

constexpr double GROUND = 0.98;      // of the stage's height
constexpr double ABOVE_BANNER = 10;  // design units
constexpr double CAUGHT_SCALE = 0.7;

}  // namespace

Basket::Basket(const ImagePtr& back, const ImagePtr& front) {
    name = "basket";
    buttonCursor = true;
    addChild(back);
    addChild(front);
    setPlace((StageWidth() - front->width()) / 2, GROUND * StageHeight() - front->height());
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    if (info.isAdsEnabled())
        setY(StageHeight() - info.currentBannerHeight() - height() - ABOVE_BANNER * info.scaleY());
    touched.listen(dragging_, [this](TouchEvent& event) { BasketTouched(event); });
}

void Basket::AddGiftToBasket(const DisplayPtr& gift) {
    Resize(*gift, CAUGHT_SCALE * gift->width(), CAUGHT_SCALE * gift->height());
    const Point place = SlotInBasket(gifts(), bounds(), gift->width());
    gift->setPlace(place.x, place.y);
    addChildAt(gift, childCount() - 1);
}

// Only one finger's step counts, and one that moves: a palm may rest on the basket.
void Basket::BasketTouched(const TouchEvent& event) {
    for (const Touch& touch : event.allOn(*this)) {
        if (touch.phase != Touch::moved && touch.phase != Touch::ended) continue;
        setX(std::max(0.0, std::min(x() + touch.global.x - touch.previous.x, StageWidth() - width())));
        return;
    }
}

}  // namespace game::helicopter
