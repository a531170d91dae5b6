#include "activities/common/TopBar.h"

#include "activities/common/OnTap.h"
#include "activities/common/Placing.h"

namespace game {

namespace {

constexpr double BACK_SIZE = 104;  // design units

}  // namespace

TopBar TopBar::Show(Scope& scope, Container& layer, const TexturePtr& backPicture, const Handlers& handlers,
                    bool withCounter) {
    const double margin = MARGIN * DesignScale();
    const ImagePtr back = Sized(std::make_shared<Image>(backPicture), BACK_SIZE, BACK_SIZE);
    back->name = "back_btn";
    back->setPlace(margin, margin);
    layer.addChild(back);
    OnTap(scope, back, handlers.onBack);
    if (!withCounter) return {back, nullptr};

    const CoinsCounterPtr counter = CoinsCounter::create();
    counter->setPlace(StageWidth() - counter->width() - margin, margin);
    layer.addChild(counter);
    if (handlers.onOfferShown) counter->OnMoreCoinsShowed.listen(scope, handlers.onOfferShown);
    if (handlers.onOfferClosed) counter->OnMoreCoinsClosed.listen(scope, handlers.onOfferClosed);
    return {back, counter};
}

}  // namespace game
