#pragma once

#include <functional>

#include "engine/display/Container.h"

namespace engine {

enum class ChangeKind { crossFade, flip, cube, slide };
enum class Side { left, right, up, down };  // where it turns or moves to

/// Changes one picture into another within a container, which holds both meanwhile and only the new one
/// in the end. It always comes to its end and tells it, also when the pictures left the stage or the main
/// clock was purged.
void changePictures(Scope& scope, const ContainerPtr& holder, const DisplayPtr& from, const DisplayPtr& to,
                    ChangeKind kind, Side side, double seconds, std::function<void()> done);

}  // namespace engine
