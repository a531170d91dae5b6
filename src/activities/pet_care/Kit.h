#pragma once

#include "activities/pet_care/AnimalWasherParticles.h"
#include "activities/pet_care/AssetManger.h"

namespace game::pet_care {

/// All that the four scenes draw and play with.
struct Kit {
    Kit(Needs& needs, const Xml& entry);

    const Xml xml;
    SkeletonGroupLoader& figures;  // "sheep", "shower" and "window"
    AssetManger images;            // the sheets "main", "dress", "food" and "feedback"
    const AnimalWasherParticles particles;
    NeededPicture bathroom, kitchen, flash;
    struct {
        NeededSound shower, soap, dryer, success, camera, sparkle, shopEnter, shop;
    } sounds;
};

}  // namespace game::pet_care
