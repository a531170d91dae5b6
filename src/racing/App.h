#pragma once

#include "engine/play/Programs.h"

namespace game {

/// The road race, as the programs start it.
engine::App racingApp();

}  // namespace game
