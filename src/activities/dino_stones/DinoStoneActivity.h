#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/falling/ShowerGame.h"

namespace game::dino_stones {

/// A dinosaur waddles to and fro under falling stones, and a tap crumbles one. The first that reaches him
/// loses the run; when none is left it is won.
class DinoStoneActivity : public ShowerGame {
public:
    explicit DinoStoneActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

    DisplayPtr MakeThing() override;
    ClipPtr MakeBurst(const DisplayObject& stone) override;
    void ThingMoved(DisplayObject& stone) override;
    void AllDone() override { Win(successSound_); }

private:
    void WalkTo(double x, double seconds);
    void DinoTweenCompleted();
    void PlaySadDino();

    const NeededSheet stoneSheet_, dinoSheet_;
    const Scenery scenery_;

    ClipPtr dino_;  // the walking one
};

}  // namespace game::dino_stones
