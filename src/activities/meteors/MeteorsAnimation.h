#pragma once

#include <deque>

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/animation/MovieXml.h"

namespace game::meteors {

/// Seven meteors cross the night sky, and a tap bursts one into stars. Nobody wins or loses: it is over when
/// the last one has burst or left.
class MeteorsAnimation : public AnimationInterface {
public:
    static constexpr int MAX_METEORS_NUM = 7;

    explicit MeteorsAnimation(const Xml& xml);

protected:
    void Run() override;

private:
    void ShowMeteor(double seconds, int slot);
    void MeteorClicked(int slot, DisplayObject& meteor);
    void FallingTweenCompleted(int slot, DisplayObject& meteor);
    void EndFall(int slot, DisplayObject& meteor);
    void MeteorIsDone();

    MovieXml movieXml_;
    const Scenery scenery_;
    const NeededSound clickSound_, fallingSound_;

    FallingSchedule schedule_;
    std::deque<Scope> falls_;  // by slot: a meteor's flames, way, sound and tap end together
};

}  // namespace game::meteors
