#pragma once

#include "activities/fishing/FishesPool.h"

namespace game::fishing {

/// The line of the deer's rod. It pays out to a place and comes home, with the first fish that its hook has
/// touched on either way. Places are in the deer's parent, where the fish swim too.
class FishingLine {
public:
    /// With the fish, or none, and the hook's top-left corner.
    using OnHome = std::function<void(const FishPtr& fish, Point hook)>;

    FishingLine(const SkeletonSpritePtr& deer, FishesPool& pool, Clock& clock, OnHome onHome);

    void Cast(Point target);

private:
    Tween Stretch(double to, double seconds, Transition transition);
    void TryToFish();
    void ReelIn(const FishPtr& fish);
    void GetFishWithYou(const Fish& fish) const;
    Rect HookBounds() const;

    const SkeletonSpritePtr deer_;
    FishesPool& pool_;
    Clock& clock_;
    const OnHome onHome_;
    Point start_;        // the rod's tip
    double unitLength_;  // of the line at rest

    double angle_ = 0;  // of the cast, from straight down towards the right
    double reelSeconds_ = 0;
    Scope moving_{nullptr};  // one tween drives the line at a time
};

}  // namespace game::fishing
