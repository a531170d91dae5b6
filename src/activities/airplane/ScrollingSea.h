#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::airplane {

/// Two panels of the stage's size that move up for as long as the scope lasts, one after the other. Each
/// has one of every "partial_bg_" picture, somewhere.
ContainerPtr ScrollingSea(Clock& clock, Scope& scope, const NeededSheet& sheet);

}  // namespace game::airplane
