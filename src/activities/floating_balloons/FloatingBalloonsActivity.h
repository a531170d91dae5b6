#pragma once

#include <string>
#include <vector>

#include "activities/common/Scenery.h"
#include "engine/display/Pile.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::floating_balloons {

/// A shower of round things, all of one set, tumbles down. Whatever a finger touches or slides over shrinks
/// away. It is over when none is left.
class FloatingBalloonsActivity : public AnimationInterface {
public:
    static constexpr double FULL_SCREEN_ANIMATION_TIME = 5;  // seconds for a fall of one stage height

    explicit FloatingBalloonsActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override { live_.clear(); }

private:
    void MakeBalloons(const std::vector<TexturePtr>& set);
    void Drop(const ImagePtr& balloon, double usualWidth, double usualHeight);
    void OnTouch(const TouchEvent& event);
    ImagePtr Under(Point finger) const;
    void BalloonIsDone(const ImagePtr& balloon);

    const int count_;  // one fewer is shown
    const double scale_, minScale_, maxScale_;
    const NeededSheet sheet_;
    const Scenery scenery_;
    const NeededSound popSound_;
    std::vector<std::string> prefixes_;

    const ContainerPtr shower_ = std::make_shared<Pile>();
    std::vector<ImagePtr> live_;  // in the order of their making
};

}  // namespace game::floating_balloons
