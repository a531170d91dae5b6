#pragma once

#include <vector>

#include "racing/timed/Background.h"
#include "racing/timed/ToySounds.h"

namespace game::timed {

/// All that is on the road in one run: the child's car, one thing in its way at a time (another car or a
/// toy), one coin, and at last the finish line. It has a clock of its own, which moves only in `Advance`.
class Drive {
public:
    Drive(Container& layer, const NeededSheet& sheet, const ToySounds& sounds, const Background& road);

    // Before the start.
    void TakeSelectedCar();  // one that has no picture is the first
    const ImagePtr& car() const { return cars_[selected_]; }

    // Under way.
    void Start();
    void Turn();  // to the other lane, unless it is between them
    void ShowFinishLine();

    enum class Outcome { goesOn, crashed, finished };
    Outcome Advance(double seconds);  // by one frame
    Notice<Point> coinCollected;      // where it lay

    const ImagePtr& blocker() const { return blocker_; }  // or none

private:
    void ReleaseNewElement();
    void ReleaseObstacle();
    void ReleaseNewCar();
    void ReleaseCoin();
    void Place(const ImagePtr& object, double heightsAbove);
    void ClearBlocker();
    bool CheckCollision(const ImagePtr& object) const;
    void Recycle();
    void AddBelowCar(const DisplayPtr& object);

    Container& layer_;
    const ToySounds& sounds_;
    const Background& road_;

    const std::vector<ImagePtr> cars_, obstacles_;
    const ImagePtr coin_, finishLine_;  // on the road while they have a parent
    unsigned selected_ = 0;
    ImagePtr blocker_, lastReleased_;
    bool blockerDrives_ = false;  // else it lies on the road

    Clock clock_;
    Scope life_{nullptr};
};

/// Ready for the road: at the design scale, and placed by its middle.
void MakeToy(DisplayObject& object);

}  // namespace game::timed
