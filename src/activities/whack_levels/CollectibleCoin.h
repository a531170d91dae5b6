#pragma once

#include "activities/common/Hole.h"
#include "activities/whack_levels/Supplies.h"

namespace game::whack_levels {

/// What a mole leaves in its hole: one coin, or two side by side.
class CollectibleCoin : public Container {
public:
    CollectibleCoin(const Supplies& supplies, Clock& juggler, int value);

    /// It rises and sinks back. Without `onTimeOut` it stays up.
    void AttachToHole(Scope& scope, const Hole& hole, const std::function<void()>& onTimeOut);
    void Collect(Point counter);  // flies there, and is gone
    int GetValue() const { return childCount(); }

private:
    const NeededSound sound_;
    Clock& juggler_;
};

}  // namespace game::whack_levels
