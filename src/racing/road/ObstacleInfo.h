#pragma once

#include <functional>

#include "framework/Common.h"
#include "racing/road/ObstacleTypes.h"

namespace game {

/// One thing that comes down the road: its image, its lane, its speed, and how long it is until it meets
/// the player, leaves him and leaves the screen. Times are seconds of game time.
class ObstacleInfo {
public:
    /// Sets its speed and its place above the screen, by the rule in `ObstaclesManager`.
    /// lastToLeave: the one on the road, in whatever lane, that leaves the screen last, or none.
    /// bgStageCompleteTimeSec: in which the road scrolls by one stage height.
    void Init(const ImagePtr& obs, const DisplayPtr& player, const ObstacleInfo* lastToLeave,
              double bgStageCompleteTimeSec, unsigned obsType, int route);
    void UpdateTimers(double newScreenExitETA);  // from where it is now
    bool AdvanceTime(double delta);              // whether it has left the screen
    ObstacleInfo& Clone(ObstacleInfo& newObsInfo, const ImagePtr& obj) const;  // just above this one

    double PlayerAreaEntranceDelta() const { return playerAreaEntranceDelta_; }
    double PlayerAreaEntranceNoMarginDelta() const { return playerAreaEntranceNoMarginDelta_; }
    double PlayerAreaExitDelta() const { return playerAreaExitDelta_; }
    double FullyVisibleDelta() const { return obsFullyVisibleDelta_; }
    double ScreenExitETA() const { return screenExitETA_; }
    double Speed() const { return speed_; }  // stage pixels a second, downwards
    unsigned ObsType() const { return obsType_; }
    int Route() const { return route_; }
    const ImagePtr& ObstacleDisplayObject() const { return obsObject_; }
    bool ValidObstacle() const { return validObstacle_; }
    bool ObsFullyVisible() const { return obsFullyVisibleDelta_ < 0; }

    /// Another way to move, which no race of this app uses: on its own, on top of everything, down to the end
    /// of the screen. A `ROCKET` crosses the screen on its way, from the right in the first lane, else from
    /// the left; a warning runs ahead of it.
    void Animate(Scope& scope, Clock& gameJuggler, std::function<void(const ImagePtr&)> onComplete,
                 const DisplayPtr& warningImage = nullptr) const;

private:
    void Delay(double seconds);  // all that is going to happen to it

    double playerAreaEntranceDelta_ = 0;
    double playerAreaEntranceNoMarginDelta_ = 0;
    double playerAreaExitDelta_ = 0;
    double obsFullyVisibleDelta_ = 0;
    double screenExitETA_ = 0;
    double speed_ = 0;
    ImagePtr obsObject_;
    bool validObstacle_ = false;
    unsigned obsType_ = 0;
    int route_ = 0;
    DisplayPtr player_;  // in whose layer it shows, just above him
};

}  // namespace game
