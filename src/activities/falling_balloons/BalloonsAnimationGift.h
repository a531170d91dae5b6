#pragma once

#include <string>
#include <vector>

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::falling_balloons {

/// Balloons of a sheet cross the stage, upward or with `direction="down"` downward: ours are parcels under
/// parachutes. A tap plays the clip of one in its place. It is over when the last has played or left.
class BalloonsAnimationGift : public AnimationInterface {
public:
    explicit BalloonsAnimationGift(const Xml& xml);

protected:
    void Run() override;

private:
    struct Kind {
        std::string fullImage, imagesPrefix;
    };

    void ShowBalloon(double seconds, int slot);
    void BalloonClicked(const Kind& kind, const Rect& place);
    void BalloonIsDone();

    const bool rises_;
    const int wishedCount_;  // each kind comes at least once
    const double scale_, minScale_, maxScale_;
    const double fps_;  // 0: a clip takes a second, a long one more
    const NeededSheet sheet_;
    const Scenery scenery_;
    const NeededSound clickSound_;
    std::vector<Kind> kinds_;

    FallingSchedule schedule_;
};

}  // namespace game::falling_balloons
