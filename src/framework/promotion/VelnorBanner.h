#pragma once

#include <functional>

#include "engine/life/Scope.h"

namespace game {

/// The maker's own banner at the bottom of the stage.
class VelnorBanner {
public:
    virtual ~VelnorBanner() = default;
    virtual void Load(engine::Scope& scope, std::function<void()> onLoadComplete) = 0;
    virtual void AddBanner() = 0;
    virtual void RemoveBanner() = 0;
    virtual void AddEventsListners() = 0;
    virtual void RemoveEventsListners() = 0;
};

}  // namespace game
