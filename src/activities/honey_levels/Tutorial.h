#pragma once

#include <optional>

#include "activities/honey_levels/Catcher.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::honey_levels {

/// Teaches the two halves: a hand presses the right one until the catcher is there, then the left one. It
/// comes at each visit, until a child has steered her there or won the first level.
class Tutorial {
public:
    static bool StartedPlay();  // it has served, on this device

    Tutorial(const Supplies& supplies, Container& parent, Catcher& catcher);  // with the first hint

    void LevelWon();  // the hint goes; an arrival still counts, and may bring the next one
    void Stop();

private:
    void Hide();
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
