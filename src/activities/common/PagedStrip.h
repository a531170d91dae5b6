#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/effects/Scroller.h"
#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DragDropImageTracker.h"

namespace game {

/// A row of things to choose from, as wide as the stage, that snaps to its pages. A cell is tapped, or a copy
/// of its picture is dragged out; until that copy is out, the finger scrolls. One touch never does both.
///
///     const auto trackers = strip->Add(cell, [this] { PutOn(); }, {.picture = hat, ...});
///     costs_.AddCost("hat", cell, trackers);
class PagedStrip : public Scroller {
public:
    struct Layout {
        double height, gap, inset, pageWidth;  // in stage pixels
    };
    explicit PagedStrip(const Layout& layout);

    struct Drag {
        ImagePtr picture;                 // that is copied
        std::weak_ptr<Container> parent;  // of the copy, which takes no touches
        /// Sizes and places the new copy for a finger that came down there, on the stage.
        std::function<void(Image& copy, Point start)> place;
        /// Whether it has left the strip, with the finger there now. Not asked while the touch may be a tap.
        std::function<bool(const Image& copy, Point start, Point finger)> isOut;
        std::function<void()> onOut = nullptr;  // it shows, and the strip stands
        /// Only of a copy that was out. The handler keeps it, and makes it touchable, or disposes it.
        std::function<void(const ImagePtr& copy)> onDrop;
        bool showsAtOnce = false;  // before it is out, too
    };
    /// A cell in its final size. The answer is its trackers, the tap's first, for a price tag to pause.
    std::vector<Tracker*> Add(const ContainerPtr& cell, std::function<void()> onTap);
    std::vector<Tracker*> Add(const ContainerPtr& cell, std::function<void()> onTap, Drag drag);

    void DropCopies();    // those under way vanish without a word
    void StopTracking();  // for good: the cells answer no more

    std::string_view className() const override { return "PagedStrip"; }
    void dispose() override;

private:
    struct Cell {
        Drag drag;
        std::unique_ptr<ButtonClickTracker> tap;
        std::unique_ptr<DragDropImageTracker> dragging;
        ImagePtr copy;  // under way
        bool isOut = false;
    };
    void Lift(Cell& cell, const DisplayPtr& copy);
    void Follow(Cell& cell);
    void Drop(Cell& cell);

    std::vector<std::unique_ptr<Cell>> cells_;
};

using PagedStripPtr = std::shared_ptr<PagedStrip>;

}  // namespace game
