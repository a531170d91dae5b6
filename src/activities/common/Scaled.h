#pragma once

#include "activities/common/Placing.h"

namespace game {

/// For a picture whose pixels are design units. Hands its object on, like `Sized`.
template <class Ptr>
Ptr Scaled(Ptr object, double factor = 1) {
    object->setScale(factor * DesignScale());
    return object;
}

}  // namespace game
