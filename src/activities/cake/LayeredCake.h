#pragma once

#include <set>
#include <string>
#include <vector>

#include "activities/cake/Zones.h"
#include "framework/stage/needs/Needed.h"

namespace game {
class AssetsPositionerInfo;
}

namespace game::cake {

/// The pastry shop's cake on its stand: a picture for each place of a layout.
class LayeredCake : public Container {
public:
    LayeredCake(Clock& clock, AssetsPositionerInfo& layout, const NeededSheet& layers,
                const std::string& topLevel);

    void StandOn(double y);  // in the middle of the stage
    Zones zones() const;

    /// It blinks where the candies may go that fingers are bringing.
    void Await(Place place);
    void StopAwaiting(Place place);
    void StopBlinking();  // whatever is awaited

private:
    void Blink();

    Clock& clock_;
    ImagePtr topCakeLevelImage_;
    std::vector<ImagePtr> sideImages_;  // without the plates
    std::multiset<Place> awaited_;
    Scope blinking_{&life()};
};

}  // namespace game::cake
