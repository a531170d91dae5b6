#pragma once

// The small helpers that everything uses.
#include "framework/utils/Coins.h"
#include "framework/utils/Display.h"
#include "framework/utils/Line.h"
#include "framework/utils/Names.h"
#include "framework/utils/Random.h"
#include "framework/utils/SavedFiles.h"
