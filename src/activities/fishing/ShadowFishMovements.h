#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// One to four pale shapes that drift to and fro far behind the fish.
class ShadowFishMovements {
public:
    ShadowFishMovements(const Kit& kit, Clock& clock, Container& layer);  // on top of what is there

private:
    void Pass(const ImagePtr& shadow);

    Clock& clock_;
    Scope drifting_{nullptr};
};

}  // namespace game::fishing
