#pragma once

#include "activities/common/corners/TopBar.h"
#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

/// Above everything for a whole visit: the back button, and the counter that takes the collected coins.
class TopControls : public Container {
public:
    TopControls(const JumperGameInfo& info, std::function<void()> onBack);

    const CoinsCounterPtr TopCoinsCounter;
    int GetCoinsCollected() const { return coinsCollected_; }

private:
    void OnCoinCollected(const TileBase& tile);
    void FlyCoin(const TileBase& tile);

    const JumperGameInfo& info_;
    int coinsCollected_ = 0;
};

}  // namespace game::jumper
