#pragma once

#include "engine/clock/Clock.h"
#include "engine/data/Text.h"
#include "engine/data/Value.h"
#include "engine/data/Xml.h"
#include "engine/display/Container.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/Stage.h"
#include "engine/display/TextField.h"
#include "engine/effects/Clip.h"
#include "engine/host/Loop.h"
#include "engine/host/Timer.h"
#include "engine/life/Errors.h"
#include "engine/picture/Atlas.h"
#include "engine/sound/Sound.h"

/// Everything above the engine: the framework, the activities and the race.
namespace game {

using namespace engine;
using enum engine::Transition;

/// "None" in unsigned indexes, scene numbers and counters.
inline constexpr unsigned NONE = 4294967295u;

}  // namespace game
