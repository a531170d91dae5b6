#pragma once

#include "activities/nail_studio/Strips.h"

namespace game::nail_studio {

/// The strip from which a filed nail gets its shape, by a tap or by a drag onto it.
PagedStripPtr AddShapesStrip(Workbench& bench);

}  // namespace game::nail_studio
