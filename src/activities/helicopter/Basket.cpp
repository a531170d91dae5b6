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
    addChild(back);
    addChild(front);
    setPlace((StageWidth() - front->width()) / 2, GROUND * StageHeight() - front->height());
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    if (info.isAdsEnabled())
        setY(StageHeight() - info.currentBannerHeight() - height() - ABOVE_BANNER * info.scaleY());
    drag_.StartTracking(*this);
}

void Basket::AddGiftToBasket(const DisplayPtr& gift) {
    Resize(*gift, CAUGHT_SCALE * gift->width(), CAUGHT_SCALE * gift->height());
    const Point place = SlotInBasket(gifts(), bounds(), gift->width());
    gift->setPlace(place.x, place.y);
    addChildAt(gift, childCount() - 1);
}

}  // namespace game::helicopter
