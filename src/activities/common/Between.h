#pragma once

#include "framework/Common.h"

namespace game {

/// One throw of the dice: any real from `least` to just below `most`.
inline double Between(double least, double most) { return least + (most - least) * Loop::current().random(); }

}  // namespace game
