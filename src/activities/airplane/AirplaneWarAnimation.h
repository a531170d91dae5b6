#pragma once

#include "activities/common/SidewaysDrag.h"
#include "activities/common/falling/ShowerGame.h"
#include "activities/common/hints/SidewaysHint.h"

namespace game::airplane {

/// A plane flies in over the sea. Held, it follows the finger sideways and fires stars at the rocks and
/// aliens that come down. The first that touches it loses the run; when none is left it is won.
class AirplaneWarAnimation : public ShowerGame {
public:
    explicit AirplaneWarAnimation(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

    DisplayPtr MakeThing() override;
    ClipPtr MakeBurst(const DisplayObject& item) override;
    void ThingNears(const DisplayObject& item) override;
    void ThingMoved(DisplayObject& item) override;
    void AllDone() override;

private:
    void FlyIn();
    void FlyLeg(double toY, Point control, std::function<void()> then);
    void StartWar();

    void Grasp();
    void Shoot();
    void ShotLocationUpdated(const DisplayPtr& shot);
    void ShotCompleted(DisplayPtr shot);
    void CeaseFire();
    void BoomAirplane();

    const NeededSheet sheet_;
    SoundsGroup &shootSounds_, &aliensSounds_;
    const NeededSound engineSound_;

    struct Now {
        ClipPtr plane;
        std::unique_ptr<MotionPath> leg;  // of the way in
        std::vector<DisplayPtr> shots;
    } now_;
    SidewaysHint hint_{sheet_, "hand"};
    Timer shootTimer_;
    SidewaysDrag drag_;
    Scope flyingIn_{&run()};
};

}  // namespace game::airplane
