#pragma once

#include <vector>

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::balloons_boom {

/// Party balloons rise one after another, and a tap bursts one. It is over when the last has burst or left.
/// Its `folder` holds `num_balloons` pairs of pictures: 0.png and its burst 0b.png, 1.png ...
class BalloonsGift : public AnimationInterface {
public:
    static constexpr int FEWEST_BALLOONS = 8;  // fewer pictures serve more than once

    explicit BalloonsGift(const Xml& xml);

protected:
    void Run() override;

private:
    struct Kind {
        NeededPicture whole, burst;
    };

    void ShowBalloon(double seconds, int slot);
    void Burst(const Kind& kind, const Rect& place);
    void BalloonIsDone();

    const double scale_;
    const Scenery scenery_;
    const NeededSound clickSound_;
    std::vector<Kind> kinds_;

    FallingSchedule schedule_;
};

}  // namespace game::balloons_boom
