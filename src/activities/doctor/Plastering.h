#pragma once

#include "activities/doctor/Hand.h"
#include "activities/doctor/Tool.h"

namespace game::doctor {

/// A touch on the box of plasters peels a sticker; another drags it until it covers the wound.
class Plastering {
public:
    struct Handlers {
        std::function<void()> onPeeled, onDragged, onStuck;
    };
    Plastering(const NeededSheet& sheet, Container& layer, const Hand& hand, const Tool& box,
               Handlers handlers);

private:
    void PlasterToolStartTouchTracker(Point finger);
    void PlasterStartTouchTracker();
    void PlasterTouchTracker();

    const Tool& box_;
    const Handlers handlers_;
    const Rect wound_;
    const ImagePtr sticker_;
    DragDropTracker peel_, drag_;
};

}  // namespace game::doctor
