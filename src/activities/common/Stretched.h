#pragma once

#include "activities/common/Placing.h"

namespace game {

/// Hands its object on, which then fills a rectangle of its parent.
template <class Ptr>
Ptr Stretched(Ptr object, const Rect& place) {
    Resize(*object, place.width, place.height);
    object->setPlace(place.x, place.y);
    return object;
}

}  // namespace game
