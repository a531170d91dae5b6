#pragma once

#include "framework/features/coins/CoinsCounter.h"

namespace game {

/// What the games with levels have in their upper corners: the back button left, the coin counter right.
struct TopBar {
    static constexpr double MARGIN = 18;  // design units from the sides

    /// On top of what is there. The picture is a square one of any size. Both go with the layer, and the
    /// counter then pays the coins that are still flying to it.
    static TopBar Show(Scope& scope, Container& layer, const TexturePtr& backPicture,
                       std::function<void()> onBack, bool withCounter = true);

    ImagePtr back;
    CoinsCounterPtr counter;  // or none
};

}  // namespace game
