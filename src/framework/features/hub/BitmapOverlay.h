#pragma once

#include "framework/Common.h"

namespace game {

/// A still picture of the stage on the layer over it, which hides a rebuilding underneath. This app has none.
class BitmapOverlay {
public:
    void Add();  // in place of the one that is there
    void Remove();

private:
    ImagePtr still_;
};

}  // namespace game
