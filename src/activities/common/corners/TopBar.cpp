#include "activities/common/corners/TopBar.h"

#include "activities/common/Taps.h"
#include "activities/common/corners/Corners.h"

namespace game {

TopBar TopBar::Show(Scope& scope, Container& layer, const TexturePtr& backPicture,
                    std::function<void()> onBack, bool withCounter) {
    const auto back = std::make_shared<Image>(backPicture);
    back->name = "back_btn";
    PlaceBackButton(*back);
    layer.addChild(back);
    OnTap(scope, back, std::move(onBack));
    if (!withCounter) return {back, nullptr};

    const CoinsCounterPtr counter = CoinsCounter::create();
    PlaceCoinsCounter(*counter);
    layer.addChild(counter);
    return {back, counter};
}

}  // namespace game
