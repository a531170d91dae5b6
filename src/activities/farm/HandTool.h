#pragma once

#include "activities/farm/Field.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::farm {

/// The bag or the can: it pops out of its button to a place above the last spot of the first row, is dragged
/// over the field, and goes back into the button.
class HandTool {
public:
    /// `image` has its size and turn. `work` is called as a drag starts, moves and ends.
    HandTool(const Field& field, ImagePtr image, Point button, const std::function<void()>& work);

    bool Covers(const DisplayObject& thing, const Spot& spot) const;  // by more than half of the spot's soil
    void PutAway();

private:
    Clock& clock_;
    const ImagePtr image_;
    const Point button_;
    DragDropTracker drag_;
    Scope life_{nullptr}, flying_{&life_};
};

}  // namespace game::farm
