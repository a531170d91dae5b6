#pragma once

#include <span>

#include "engine/data/Geometry.h"

/// Where the sauce lies on each dough, and where a topping lands on it.
namespace game::pizza {

using engine::Point;
using engine::Rect;

inline constexpr unsigned DOUGHS = 4;
inline constexpr double SPOT_SIZE = 85;

/// The spots' top-left corners on dough 1 to 4, in design units from the plate's.
std::span<const Point> SauceOf(unsigned dough);

/// It carries one topping and one cheese at most.
struct Spot {
    Rect box;
    bool hasCheese = false, hasTopping = false;
};

/// Of those with room for it, the first that it covers most; none when it covers too little of each.
Spot* SpotFor(std::span<Spot> spots, const Rect& dropped, bool isCheese);

}  // namespace game::pizza
