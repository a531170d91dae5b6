#pragma once

#include "framework/stage/needs/Needed.h"
#include "framework/stage/touch/DragDropTracker.h"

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
    void KeepOnRow();
    void StopNahol();

    const ClipPtr clip_;
    DragDropTracker drag_;
    Scope trotting_{nullptr};
};

}  // namespace game::honey_run
