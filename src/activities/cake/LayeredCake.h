#pragma once

#include <string>
#include <vector>

#include "activities/cake/Zones.h"
#include "framework/assets/Needed.h"

namespace game {
class AssetsPositionerInfo;
}

namespace game::cake {

/// The pastry shop's cake on its stand: a picture for each place of a layout.
class LayeredCake : public Container {
public:
    LayeredCake(AssetsPositionerInfo& layout, const NeededSheet& layers, const std::string& topLevel);

    void StandOn(double y);  // in the middle of the stage
    Zones zones() const;

    /// Shows where a candy may go.
    void Blink(Clock& clock, Place place);
    void StopBlinking();

private:
    ImagePtr topCakeLevelImage_;
    std::vector<ImagePtr> sideImages_;  // without the plates
    Scope blinking_{&life()};
};

}  // namespace game::cake
