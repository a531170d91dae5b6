#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// How an object of a layout comes in: it fades, grows, waits for its sound, or changes any of its values.
class AssetPositionerAnimation {
public:
    explicit AssetPositionerAnimation(const Xml& object);

    /// On the shared clock. The sound plays when it has ended: never for a loop.
    void Animate(Scope& scope, const DisplayPtr& object, unsigned soundIndex = NONE) const;

private:
    Tween AddTargets(const Tween& tween, DisplayObject& object) const;

    std::string kind_;                       // "": none
    double minDelay_, maxDelay_, duration_;  // ms
    double startValue_;
    bool loop_;
    double loopDelay_;  // seconds
    bool alignPivot_;
    std::string transition_;
};

}  // namespace game
