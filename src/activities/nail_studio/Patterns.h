#pragma once

#include "activities/nail_studio/Strips.h"

namespace game::nail_studio {

/// The strip whose patterns cover the whole nail, by a tap or by a drag onto it. Its first item takes them
/// off.
PagedStripPtr AddPatternsStrip(Workbench& bench);

}  // namespace game::nail_studio
