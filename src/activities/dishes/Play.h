#pragma once

#include <functional>

#include "activities/dishes/Kit.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/widgets/HintManager.h"
#include "framework/stage/widgets/LivesControl.h"

namespace game::dishes {

/// What the result shows.
struct Tally {
    unsigned successDishes = 0, failedDishes = 0;
    unsigned coins = 0;  // counted as they are earned, not as they land
};

/// What the activity lends to a way of washing. All of it outlives the way.
struct Play {
    static constexpr double SLIDE_SECONDS = 1;  // of a hand, in or out

    const Kit& kit;
    AnimationJuggler& clock;
    Container& scene;  // empty, below the top controls
    Container& layer;  // for what is dragged over everything
    CoinsCounter& counter;
    LivesControl& lives;
    HintManager& hint;
    Tally& tally;
    std::function<void()> startBubbles;
    std::function<void(bool success)> showResults;

    /// Whether a drag was ended by the child's own choice. Not so when the system took the touch, or a dialog
    /// came over the play: that must not cost a life.
    bool IsLetGo(const Touch* touch) const { return touch && !touch->cancelled && !clock.paused(); }

    /// The dish falls off the stage, breaks and takes a life. Its parent lies at the stage's corner.
    void Drop(Scope& scope, const DisplayPtr& dish, std::function<void(bool isLifeLeft)> onBroken) const;
};

}  // namespace game::dishes
