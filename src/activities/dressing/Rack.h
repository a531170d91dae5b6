#pragma once

#include <deque>

#include "framework/stage/touch/DragDropImageTracker.h"

namespace game::dressing {

/// All pictures of one kind of clothes. They wait in a line, whose first stands on the shelf; one is worn.
class Rack {
public:
    /// The shelf and `under` lie in the layer.
    struct Places {
        DisplayPtr shelf;
        Point target;      // of a worn picture's centre
        DisplayPtr under;  // what is drawn over a worn picture, or none
    };
    /// The pictures are at their full size, with the pivot at the centre.
    Rack(Clock& clock, Container& layer, std::deque<ImagePtr> line, Places places);

    const Places& places() const { return places_; }

    Notice<> dressed;
    Notice<const Image&> hintNeeded;  // too many have fallen and none was worn; tells the last one

private:
    void AddItemToShelf();
    void OnStartDrag();
    void OnStopDrag();
    bool IsAtTarget(const Image& item) const;
    void Wear(const ImagePtr& item);
    void LetFall(const ImagePtr& item);

    Clock& clock_;
    Container& layer_;
    std::deque<ImagePtr> line_;
    const Places places_;
    const double fullScale_;
    ImagePtr worn_;
    unsigned wrongDrops_ = 0;
    DragDropImageTracker drag_;
    Scope falling_{nullptr};
};

}  // namespace game::dressing
