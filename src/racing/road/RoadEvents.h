#pragma once

#include "framework/Common.h"

namespace game {

/// What the things on the road do to the race. Each is told while its image is still where it was.
class RoadEvents {
public:
    virtual ~RoadEvents() = default;

    virtual void AddCoin(const DisplayObject& item, bool animate) = 0;  // not one that the magnet has shrunk
    virtual void AddRocket() = 0;
    virtual void AddSpeed() = 0;
    virtual void AnimatePulse(const DisplayObject& image) = 0;

    virtual void SetMagnetMode() = 0;
    virtual void ClearMagnetMode() = 0;
    virtual void AddShieldEffect() = 0;
    virtual void RemoveShieldEffect(const DisplayObject& item) = 0;  // it has stopped this one

    virtual void RocketHit(const DisplayObject& item) = 0;
    virtual void GameOver(const DisplayObject& item) = 0;
};

}  // namespace game
