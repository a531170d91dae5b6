#pragma once

#include <vector>

#include "framework/Common.h"

namespace game {

/// The car that the child drives: it comes in from below, changes lanes, and drives off at the finish.
class PlayerCar {
public:
    PlayerCar(Clock& gameClock, Clock& displayClock) : gameClock_(gameClock), displayClock_(displayClock) {}

    void Make(const TexturePtr& vehicle, std::vector<double> lanes);  // their centres, in stage pixels
    const ContainerPtr& holder() const { return holder_; }
    Point place() const { return {holder_->x(), holder_->y()}; }

    void Wait(Container& layer);  // in the first lane, near the bottom
    void DriveIn(std::function<void()> onMoved, std::function<void()> onEntered);
    void SwitchLane();      // nothing while it is on its way to one
    void FinishSwitch();    // after the game clock was cleared
    void ShowOnTop();       // after a crash, of what it has hit
    void ShowInItsPlace();  // again: what comes down the road shows right above it, below the buttons
    void DriveOff(double seconds, std::function<void()> onGone);
    void Stop();

private:
    void Steer();

    Clock &gameClock_, &displayClock_;
    ContainerPtr holder_;
    ImagePtr vehicle_;
    std::vector<double> lanes_;
    std::size_t lane_ = 0;  // where it is, or goes
    int depth_ = 0;         // in its layer, before a crash
    Scope race_{nullptr}, moving_{&race_}, tilting_{&race_};
};

}  // namespace game
