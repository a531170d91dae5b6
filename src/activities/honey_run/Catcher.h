#pragma once

#include "activities/common/SidewaysDrag.h"
#include "framework/stage/needs/Needed.h"

namespace game::honey_run {

/// The bear with his pot. He follows a finger along the bottom edge, and trots while it holds him.
class Catcher {
public:
    /// In the middle at first.
    Catcher(const ClipPtr& clip, Clock& clock, Container& layer, std::function<void()> onHeld);

    double width() const { return clip_->width(); }
    Rect CatchZone() const;  // the pot's mouth
    void Stop();             // for good

private:
    void StopNahol();

    const ClipPtr clip_;
    SidewaysDrag drag_;
    Scope trotting_{nullptr};
};

}  // namespace game::honey_run
