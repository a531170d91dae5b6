#pragma once

#include "framework/Common.h"

namespace game::jumper {

/// A picture that moves down without end: two copies, one above the other. Speeds are pixels a frame.
class InfiniteBackground : public Container {
public:
    InfiniteBackground(const TexturePtr& picture, const Rect& place, double speed);

    void Run();
    void Stop() { running_.end(); }
    void SpeedUp() { speed_ += 3; }
    void NormalSpeed() { speed_ = initialSpeed_; }

private:
    void MoveDown();

    ImagePtr lower_, upper_;
    const double height_, initialSpeed_;
    double speed_;
    Scope running_{&life()};
};

}  // namespace game::jumper
