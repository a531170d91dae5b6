#pragma once

#include <vector>

#include "engine/display/Touch.h"
#include "framework/Common.h"

namespace game::fruit {

/// How far the fingers that are down have moved over one fruit. All of them add up.
class Cut {
public:
    /// A finger has moved. True: the fruit, which lies there now, is cut through.
    [[nodiscard]] bool Step(const Touch& touch, const Rect& fruit);
    void Forget(int touchId);

private:
    struct Stroke {
        int touchId;
        double length;
    };
    std::vector<Stroke> strokes_;  // one for each finger
};

}  // namespace game::fruit
