#pragma once

#include "racing/road/RoadPages.h"

namespace game::timed {

/// A road without an end. Its pages slide down by a fixed step in every round.
class Background : public RoadPages {
public:
    explicit Background(const Xml& xml);

    void StartMoving();  // from where it stands
    void StopMoving() { moving_.end(); }

    double DyChangePerFrame() const { return step_; }  // stage pixels
    void SetDyChangePerFrame(double pageTime);         // at the present frame rate

private:
    void Step();

    double step_ = 0;
    Scope moving_{nullptr};
};

}  // namespace game::timed
