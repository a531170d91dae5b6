#pragma once

#include "framework/Common.h"

namespace game::fishing {

inline constexpr Point LEFT_MIDDLE{0, 0.5}, RIGHT_MIDDLE{1, 0.5}, TOP_MIDDLE{0.5, 0};

/// Puts the point at these shares of an object's bounds at a place of its parent. Its pivot stays.
inline void PlaceBy(DisplayObject& object, Point shares, Point place) {
    const Rect now = object.bounds();
    object.setPlace(object.x() + place.x - now.x - shares.x * now.width,
                    object.y() + place.y - now.y - shares.y * now.height);
}

}  // namespace game::fishing
