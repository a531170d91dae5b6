/*
 * Fills a sideways scroller with cells that can be tapped and, if wanted, dragged from. A drag
 * runs through Lift, Follow and Drop: the copy appears, leaves the strip, and is handed over or
 * disposed. The cell's isOut links the two gestures, as it silences the tap and keeps the strip
 * from scrolling.
 */
#include "activities/common/PagedStrip.h"

#include <algorithm>

#include "activities/common/Placing.h"

namespace game {

namespace {

constexpr double THROW_SECONDS = 0.5;
constexpr double THROW_SPEED = 100;  // design units a second that turn a page

}  // namespace

PagedStrip::PagedStrip(const Layout& layout) : Scroller(StageWidth(), layout.height, Direction::horizontal) {
    setLayout(layout.gap, layout.inset, layout.inset);
    setPages(layout.pageWidth);
    // At a design scale of 2, a throw needs 200 stage pixels a second to turn the page.
    setThrow(THROW_SECONDS, THROW_SPEED * DesignScale());
}

std::vector<Tracker*> PagedStrip::Add(const ContainerPtr& cell, std::function<void()> onTap) {
    // Each cell has its own place on the heap, so this pointer stays good in the callbacks while
    // cells_ grows.
    Cell* entry = cells_.emplace_back(std::make_unique<Cell>()).get();
    entry->tap = std::make_unique<ButtonClickTracker>([entry, onTap = std::move(onTap)] {
        if (!entry->isOut) onTap();
    });
    entry->tap->StartTracking(cell);
    addItem(cell);
    return {entry->tap.get()};
}

std::vector<Tracker*> PagedStrip::Add(const ContainerPtr& cell, std::function<void()> onTap, Drag drag) {
    Add(cell, std::move(onTap));  // it hears the finger lift first, while the copy is still out
    Cell* entry = cells_.back().get();
    entry->drag = std::move(drag);
    entry->dragging = std::make_unique<DragDropImageTracker>(
        [this, entry](const DisplayPtr& copy) { Lift(*entry, copy); }, [this, entry] { Drop(*entry); },
        [this, entry] { Follow(*entry); });
    entry->dragging->StartTracking(cell, entry->drag.picture, entry->drag.parent.lock());
    return {entry->tap.get(), entry->dragging.get()};
}

void PagedStrip::Lift(Cell& cell, const DisplayPtr& copy) {
    cell.copy = std::static_pointer_cast<Image>(copy);
    cell.copy->touchable = false;
    cell.copy->setVisible(cell.drag.showsAtOnce);
    cell.drag.place(*cell.copy, cell.dragging->TouchStartPoint());
}

void PagedStrip::Follow(Cell& cell) {
    // Once out, a copy counts as out until the finger lifts, even if it is carried back over the
    // strip.
    if (!cell.copy || cell.isOut) return;
    const Touch& finger = *cell.dragging->CurrentTouch();
    if (finger.mayBeTap || !cell.drag.isOut(*cell.copy, finger.start, finger.global)) return;
    cell.isOut = true;
    cell.copy->setVisible(true);
    setScrolling(false);
    if (const auto onOut = cell.drag.onOut) onOut();
}

void PagedStrip::Drop(Cell& cell) {
    // The cell gives up the copy before anything else happens, so a DropCopies called from onDrop
    // can't dispose what the handler was given.
    const ImagePtr copy = std::exchange(cell.copy, nullptr);
    if (!copy) return;
    if (!std::exchange(cell.isOut, false)) return copy->dispose();
    // Another finger may still hold a copy from another cell, and then the strip goes on standing.
    setScrolling(std::ranges::none_of(cells_, &Cell::isOut));
    // This local function outlives the cell, which is destroyed with cells_ when the strip is
    // disposed.
    const auto onDrop = cell.drag.onDrop;  // it may dispose the strip
    onDrop(copy);
}

void PagedStrip::DropCopies() {
    for (const auto& cell : cells_) {
        if (cell->copy) std::exchange(cell->copy, nullptr)->dispose();
        cell->isOut = false;
    }
    setScrolling(true);
}

void PagedStrip::StopTracking() {
    // This comes before the clearing, because the cells hold the copies that are to be disposed.
    DropCopies();
    cells_.clear();
}

void PagedStrip::dispose() {
    // The base class goes last, since dropping the copies still calls setScrolling.
    StopTracking();
    Scroller::dispose();
}

}  // namespace game
