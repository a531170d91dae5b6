/*
 * Measures a rectangle and the overlap of two, where an empty one counts as 0.
 */
#pragma once

#include "framework/Common.h"

namespace game {

inline double Area(const Rect& rect) { return rect.empty() ? 0 : rect.width * rect.height; }
inline double SharedArea(const Rect& one, const Rect& other) { return Area(one.common(other)); }

}  // namespace game
