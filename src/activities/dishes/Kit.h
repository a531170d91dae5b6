#pragma once

#include <string>

#include "activities/common/Scenery.h"
#include "framework/stage/needs/Needs.h"

namespace game::dishes {

/// The pictures and sounds of the kitchen.
struct Kit {
    Kit(Needs& needs, const Xml& entry);

    const std::string folder;
    const NeededPicture storyBackground, sinkBackground, washerBackground;
    const NeededSheet atlas;
    const NeededSound waterDrops, sponge, fail, typewriter, cleanDish;
    SoundsGroup &dishDrop, &dishCrash;
    const NeededSheet washerAtlas;  // the machine, and both result dialogs
    ParticleAnimator& cleanDishParticle;
    const NeededSheet scenerySheet;  // or none
    const Scenery storyWall, storyFloor, sinkWall, washerWall, washerFloor;
};

/// The corner of the 768 x 1280 design units in which things stand on the kitchen's floor. Backgrounds are
/// stretched and furniture is not: on every stage the two agree where the floor meets the wall.
Point RoomOrigin();

/// A picture at its own size, in design units from that corner.
ImagePtr InRoom(ImagePtr image, Point place);
/// Props whose places are such units: they say scale="off".
void ShowInRoom(const Scenery& props, Clock& clock, Scope& scope, Container& scene);

}  // namespace game::dishes
