#pragma once

#include <optional>

#include "activities/honey_levels/Catcher.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::honey_levels {

/// Teaches the two halves on the very first visit: a hand presses the right one until the catcher is there,
/// then the left one.
class Tutorial {
public:
    static bool StartedPlay();  // a hint was shown on this device before

    Tutorial(const Supplies& supplies, Container& parent, Catcher& catcher);  // with the first hint

    void Hide();  // an arrival still counts, and may bring the next hint
    void Stop();  // for good

private:
    void TweenTutorial(Side side);
    void GrayHalfScreen(Side side, Point hand);
    void TestArrival(Side touched);

    const Supplies& supplies_;
    const Catcher& catcher_;
    const ContainerPtr overlays_ = std::make_shared<Container>();
    HintManager hand_;
    std::optional<Side> awaited_;
    Scope life_{nullptr}, hint_{&life_};
};

}  // namespace game::honey_levels
