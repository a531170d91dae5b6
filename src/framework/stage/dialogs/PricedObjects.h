#pragma once

#include <string>

#include "framework/stage/touch/Tracker.h"

namespace game {

/// Says which of a dialog's objects have to be paid for before they take taps.
class PricedObjects {
public:
    virtual ~PricedObjects() = default;

    /// Pauses the object's own tracker while it has a price, and hangs a tag on it. The tag's pictures come
    /// from the atlas, if it has them.
    virtual void Price(const std::string& name, const ContainerPtr& object, Tracker& tracker,
                       const AtlasPtr& atlas) = 0;
    virtual void StopOriginalTrackers() = 0;  // of what still has a price: all of them were started again
};

}  // namespace game
