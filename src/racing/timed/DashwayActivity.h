#pragma once

#include "engine/effects/Particles.h"
#include "engine/host/Timer.h"
#include "framework/features/activity/AnimationInterface.h"
#include "racing/race/ShopDialog.h"
#include "racing/timed/CoinsTab.h"
#include "racing/timed/Drive.h"

namespace game::timed {

/// A toy race against the clock: the child chooses car and speed, and dodges for 45 seconds by tapping.
/// One crash ends it. Coins, the road's speed and the car's number are those of the road race.
class DashwayActivity : public AnimationInterface {
public:
    explicit DashwayActivity(const Xml& xml);

    void Suspend() override;

    const Drive& drive() const { return *now_.drive; }

protected:
    void Run() override;
    void Stopped() override;

private:
    void ShowControls();
    void ControlClicked(const std::string& control);
    void ChangeSpeed(int levels, const std::string& event);
    void RefreshSelectedCar();

    void PlayClicked();
    void onTouched(TouchEvent& event);
    void onEnterFrame(double seconds);
    void GameEndHandler();
    void CollectCoin(Point place);
    ClipPtr PlayClip(std::string_view prefix, Point place);

    void Finish();
    void GameOver();
    void EndDrive(double nextPageTime, double secondsToLeave);
    void Report(const std::string& parameter, const std::string& value) const;

    Background road_;
    const ToySounds sounds_;
    const NeededSheet sheet_, controlsSheet_;
    ParticleAnimator& smoke_;
    Dialog controls_;
    ShopDialog shop_;
    Timer seconds_{1000};
    double savedFrameRate_ = 0;

    struct Now {
        std::unique_ptr<Drive> drive;
        std::shared_ptr<CoinsTab> tab;
        std::shared_ptr<Particles> smoke;
        ClipPtr gauge, pickUp;
    } now_;
    Scope driving_{&run()};  // from the play button to the crash or the finish
};

}  // namespace game::timed
