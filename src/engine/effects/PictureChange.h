#pragma once

#include <functional>

#include "engine/display/Container.h"

namespace engine {

enum class ChangeKind { flip, slideLeft, slideRight, slideUp, slideDown, cube, crossFade };

/// Changes one picture into another in their parent's place. It always comes to its end and tells it,
/// also when the pictures left the stage or the main clock was purged.
void changePictures(Scope& scope, const DisplayPtr& from, const DisplayPtr& to, ChangeKind kind,
                    double seconds, std::function<void()> done);

}  // namespace engine
