#pragma once

#include "framework/Common.h"

namespace game {

/// One colour over all of the stage. However clear it is, nothing below it is touched: the fingers that are
/// already there let go of what they hold.
std::shared_ptr<Quad> Veil(unsigned colour, double alpha);

}  // namespace game
