#pragma once

#include <array>

#include "framework/Common.h"

namespace game {

enum class Side { left, right };

/// The two halves of the screen, which steer while a finger holds them. A hand that lies there for longer
/// than anybody steers only rests: it is let go as soon as another finger comes.
class Halves {
public:
    using Handler = std::function<void(Side, const TouchEvent&)>;

    /// They go on top of the parent, from there down to the stage's bottom.
    Halves(Container& parent, double top, Handler onTouched);

private:
    void Hear(Side side, const TouchEvent& event);

    struct Half {
        DisplayPtr area;
        double heldSince = 0;  // ms; without a moment between two fingers
    };
    std::array<Half, 2> halves_;
    const Handler onTouched_;
    Scope life_{nullptr};
};

}  // namespace game
