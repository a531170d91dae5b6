#pragma once

#include "framework/stage/needs/Needs.h"

namespace game::laundry {

/// The iron's steam and the closet's sparkles. There is one of each: a new start moves it.
class WashMachineParticles {
public:
    enum class Type { steam, sparkles };

    explicit WashMachineParticles(Needs& needs);

    /// From the object's middle, in its parent. Without a parent nothing happens, and it answers none.
    ParticleAnimator* AnimateParticle(Clock& clock, const DisplayPtr& obj, double duration, Type type) const;

private:
    ParticleAnimator &steam_, &sparkles_;
};

}  // namespace game::laundry
