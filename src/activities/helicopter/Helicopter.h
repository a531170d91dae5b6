#pragma once

#include <optional>

#include "framework/Common.h"

namespace game::helicopter {

/// Flies to and fro along the top of the stage, from the right first, and turns out of sight. Each pass has
/// one place to drop something, and sometimes a second near its far end.
class Helicopter {
public:
    /// The clip faces left. `onDropPoint` is called at every step past such a place, until `Release`.
    Helicopter(Clock& clock, Scope& scope, ClipPtr clip, double passSeconds,
               std::function<void()> onDropPoint);

    bool isWhollyOnStage() const;
    void Release(DisplayObject& load);  // puts it under the cabin, and chooses the next place
    void Halt() { flying_.end(); }      // the rotor goes on

private:
    void HelicoperTweenCompleted();
    void GiftsHandler();
    double left() const;
    double room() const;  // the largest `left` at which all of it shows

    Clock& clock_;
    const ClipPtr clip_;
    const double passSeconds_;
    const std::function<void()> onDropPoint_;

    bool toRight_ = true;  // the first pass turns it round
    std::optional<double> dropPoint_;
    Scope flying_;
};

}  // namespace game::helicopter
