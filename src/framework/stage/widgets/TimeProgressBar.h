#pragma once

#include "engine/life/Callback.h"
#include "framework/stage/widgets/CountdownBar.h"

namespace game {

/// A countdown that lies across the middle of the stage. Its strip grows with the time used.
class TimeProgressBar : public CountdownBar {
public:
    static constexpr double CLOCK_ANIMATION_THRESHOLD = 0.7;  // of the time used

    TimeProgressBar(const AtlasPtr& atlas, Clock& juggler, double duration, double offsetY);

    /// The end is told as (true, false): failed, and not for want of lives. A duration begins it anew.
    void Start(Container& sprite, Callback<bool, bool> endCallback = nullptr, double duration = -1);

    std::string_view className() const override { return "TimeProgressBar"; }

private:
    void ShowTimeLeft(double share) override;
    void Counted() override;
};

}  // namespace game
