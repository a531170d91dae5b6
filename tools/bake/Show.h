#pragma once
#include "Drawings.h"
#include "Sheet.h"

namespace bake {

/// A page with all pictures of a recipe and their names, the frames of a clip in a row.
Surface showPage(const SheetPlan& plan, Drawings& drawings, Faults& faults);

}  // namespace bake
