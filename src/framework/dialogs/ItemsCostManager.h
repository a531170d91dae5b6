#pragma once

#include <string>
#include <vector>

#include "framework/touch/ButtonClickTracker.h"

namespace game {

/// Puts price tags on objects, and takes their taps until they are paid for.
class ItemsCostManager {
public:
    virtual ~ItemsCostManager() = default;
    virtual void AddCost(const std::string& item, const ContainerPtr& object,
                         const std::vector<ButtonClickTracker*>& trackers, const AtlasPtr& atlas) = 0;
    virtual void StopOriginalTrackers() = 0;  // of what is still priced
};

}  // namespace game
