#pragma once

#include "activities/common/Halves.h"
#include "activities/jumper/JumperGameInfo.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::jumper {

/// Shows the half of the screen that is to be touched: a hand presses there, and a light spreads from it.
/// Both are gone with it.
class Tutorial {
public:
    Tutorial(JumperGameInfo& info, Container& sprite, Side side);
    ~Tutorial();

    Side side() const { return side_; }
    void Pause() { hintManager_.Pause(); }
    void Resume() { hintManager_.Resume(); }

private:
    void GrayHalfScreen(Point from);

    JumperGameInfo& info_;
    const Side side_;
    HintManager hintManager_;
    const ContainerPtr light_ = std::make_shared<Container>();
    Scope life_{nullptr};
};

}  // namespace game::jumper
