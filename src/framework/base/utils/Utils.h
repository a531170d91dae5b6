#pragma once

// The small helpers that everything uses.
#include "framework/base/utils/Names.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/SavedFiles.h"
#include "framework/features/coins/Coins.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/display/Line.h"
