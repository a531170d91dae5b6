#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/corners/OwnBackButton.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::dino_eggs {

/// Ten eggs fall into the jungle. A tapped one hatches and its baby flies away; one that lands breaks.
/// Nobody wins or loses: it is over a moment after the last.
class DinoEggs : public AnimationInterface {
public:
    explicit DinoEggs(const Xml& xml);

    void Resume() override;

protected:
    void Run() override;
    void Stopped() override;

private:
    void ShowEgg(double seconds);
    void EggClicked(DisplayObject& egg);
    void ShowDino(const Clip& hatching);
    void FallingTweenCompleted(DisplayObject& egg);
    void Replace(DisplayObject& egg, const ClipPtr& clip);
    void EggIsDone();

    const NeededSheet sheet_;
    const Scenery scenery_;
    const OwnBackButton back_;
    SoundsGroup& dinoSounds_;
    const NeededSound missedEggSound_;

    FallingSchedule schedule_;
    Scope ending_{&run()};
};

}  // namespace game::dino_eggs
