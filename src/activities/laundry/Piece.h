#pragma once

#include "activities/laundry/Layout.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::laundry {

/// A garment that a finger can carry. Its place is that of its middle.
class Piece {
public:
    using Handler = Callback<Piece&>;

    Piece(Scope& scope, Layout& layout, Container& parent, const std::string& name);

    /// One that is picked up while it still grows has its full size at once.
    void Track(Handler onPickUp, Handler onDrop);
    void StopTracking();  // touches go through it
    bool isHeld() const { return isHeld_; }
    void GoBack() const { image->setPlace(start_.x, start_.y); }  // to where it was picked up

    /// Between its own colour and grey: it wants to be picked up. A pulse that runs just goes on.
    void StartTweenClotheColor(Clock& clock);
    void StopTweenClotheColor();

    const ImagePtr image;

private:
    Layout& layout_;
    std::optional<DragDropTracker> tracker_;
    Point start_;
    bool isHeld_ = false;
    const unsigned ownTint_;
    Scope pulse_{nullptr};
};

}  // namespace game::laundry
