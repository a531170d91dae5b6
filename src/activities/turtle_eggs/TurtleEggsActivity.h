#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::turtle_eggs {

/// Ten eggs drop from a turtle's nest. A tapped one lands safely and its baby runs to the sea; the others
/// break. Nobody wins or loses: it is over a moment after the last.
class TurtleEggsActivity : public AnimationInterface {
public:
    explicit TurtleEggsActivity(const Xml& xml);

protected:
    void Run() override;

private:
    void ShowEgg(double seconds);
    void EggClicked(Clip& egg);
    void FallingTweenCompleted(const ClipPtr& egg);
    void Break(const ClipPtr& egg);
    void Hatch(Clip& egg);
    void RunningTweenCompleted(Clip& turtle);
    void EggIsDone();

    const NeededSheet sheet_;
    const Scenery scenery_;
    const NeededSound missedEggSound_, walkingTurtleSound_, eggClickSound_;

    FallingSchedule schedule_;
    struct Now {
        int runningTurtles = 0;
    } now_;
    Scope walking_{&run()};
};

}  // namespace game::turtle_eggs
