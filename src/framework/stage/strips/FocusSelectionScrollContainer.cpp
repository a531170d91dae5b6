/*
 * Lays items out in equal square cells along a scroller with a dark band behind it, and keeps at
 * most one item enlarged and glowing. Items() and setHeight() tear the cells down and run Assemble
 * and BuildCells again, which make a cell and a click tracker for each item. A tap leads to Focus,
 * which moves the highlight, scrolls the cell to the middle and then tells the handler. The
 * listens_ flag and focused_ are kept apart from the cells, so a rebuild restores both; Unload
 * clears them.
 */
#include "framework/stage/strips/FocusSelectionScrollContainer.h"

#include "framework/stage/display/Display.h"
#include "framework/stage/strips/StripCell.h"
#include "framework/stage/strips/StripLayout.h"

namespace game {

namespace {

constexpr double BAND_ALPHA = 0.7;
constexpr double THROW_SECONDS = 0.25, FOCUS_SECONDS = 0.3;

// Zero and negative values give way to the usual one too, so the divisors taken from here stay
// above zero.
double NumberOr(const Xml& xml, std::string_view attribute, double usual) {
    return xml.number(attribute) > 0 ? xml.number(attribute) : usual;
}

/// How much of the room lies before something so aligned; none for the near side.
std::optional<double> ShareBefore(const std::string& alignment) {
    // "left", "top" and unknown words end in none: PutInCell then keeps the item's own coordinate,
    // while AdjustBackground takes 0.
    if (alignment == "center") return 0.5;
    if (alignment == "right" || alignment == "bottom") return 1;
    return std::nullopt;
}

}  // namespace

FocusSelectionScrollContainer::FocusSelectionScrollContainer(const Xml& xml, Handler onSelectionChanged)
    : onSelectionChanged_(std::move(onSelectionChanged)),
      isHorizontal_(xml.attribute("orientation") != "vertical"),
      focusFactor_(NumberOr(xml, "item_selection_scale_factor", 1.2)),
      align_(xml.attribute("align")),
      horizontalAlignment_(xml.given("item_horizontal_alignment").value_or("center")),
      verticalAlignment_(xml.given("item_vertical_alignment").value_or("center")) {
    name = "scroll container";
    const Rect place = StripPlace(xml);
    setPlace(place.x, place.y);
    length_ = isHorizontal_ ? place.width : place.height;
    side_ = length_ / NumberOr(xml, "visible_items_count", 5);

    // With a bg_scale_factor of 1 the band is as thick as an unfocused item's square: 768 / 5
    // gives cells of 153.6, and 153.6 / 1.2 a band of 128.
    const double band = side_ / focusFactor_ * NumberOr(xml, "bg_scale_factor", 1);
    if (isHorizontal_) {
        background_ = DarkBand(length_, band, BAND_ALPHA);
        scroller_ = std::make_shared<Scroller>(length_, side_, Scroller::Direction::horizontal);
    } else {
        background_ = DarkBand(band, length_, BAND_ALPHA);
        scroller_ = std::make_shared<Scroller>(side_, length_, Scroller::Direction::vertical);
    }
    scroller_->setThrow(THROW_SECONDS);
    // AlignOnStage does nothing without a stage, so the assembly runs once more when there is one.
    addedToStage.listen(life(), [this] { Assemble(); });
    Assemble();
}

void FocusSelectionScrollContainer::Items(std::vector<DisplayPtr> items) {
    Unload();
    items_ = std::move(items);
    Assemble();
    BuildCells();
}

void FocusSelectionScrollContainer::AddEventsListners() {
    listens_ = true;
    for (const auto& tracker : trackers_) tracker->StartTracking();
}

void FocusSelectionScrollContainer::RemoveEventsListners() {
    listens_ = false;
    for (const auto& tracker : trackers_) tracker->Pause();
}

// The focus

void FocusSelectionScrollContainer::Scroll(unsigned itemIndex, bool animateClick) {
    selectedItem_ = itemIndex;
    // With length 768 and side 153.6, item 3 starts at 460.8 and the middle cell at 307.2, so the
    // strip scrolls to 153.6.
    scroller_->scrollTo(itemIndex * side_ - (length_ - side_) / 2, FOCUS_SECONDS);
    // Focus calls back without animateClick, so this goes round once at most.
    if (animateClick) Focus(itemIndex);
}

void FocusSelectionScrollContainer::Focus(unsigned itemIndex) {
    if (itemIndex >= items_.size() || items_[itemIndex] == focused_) return;
    const DisplayPtr item = items_[itemIndex];
    // The old item must lose its glow before focused_ changes, as ShowFocus works on whatever
    // focused_ holds.
    ShowFocus(false);
    focused_ = item;
    ShowFocus(true);
    Scroll(itemIndex);
    // Told last and through a copy, so the handler may replace the items: nothing here is used
    // after it.
    if (const Handler tell = onSelectionChanged_) tell(item);
}

void FocusSelectionScrollContainer::ShowFocus(bool on) {
    if (!focused_) return;
    focused_->setScale(ScaleToFit(*focused_, side_ / focusFactor_) * (on ? focusFactor_ : 1));
    focused_->setFilter(on ? glow_ : nullptr);
}

// The layout

void FocusSelectionScrollContainer::setHeight(double height) {
    (isHorizontal_ ? side_ : length_) = height;
    background_->setHeight(height);
    scroller_->resize(scroller_->width(), height);
    // The items, the focus and listens_ survive this, and BuildCells puts them into cells of the
    // new size.
    RemoveCells();
    Assemble();
    BuildCells();
}

void FocusSelectionScrollContainer::AdjustBackground() {
    background_->setAlpha(BAND_ALPHA);
    if (isHorizontal_) {
        background_->setY(ShareBefore(verticalAlignment_).value_or(0) * (side_ - background_->height()));
    } else {
        background_->setX(ShareBefore(horizontalAlignment_).value_or(0) * (side_ - background_->width()));
    }
}

void FocusSelectionScrollContainer::Assemble() {
    addChild(background_);
    addChild(scroller_);
    scroller_->setPages(side_, false);
    AdjustBackground();
    AlignOnStage();
}

void FocusSelectionScrollContainer::AlignOnStage() {
    if (!stage()) return;
    const Rect place = boundsIn(*stage());
    // Shifts by the gap that is left now, so a repeated call finds the strip in place and adds
    // nothing.
    if (align_ == "bottom" || align_ == "left_bottom") setY(y() + stage()->stageHeight() - place.bottom());
    if (align_ == "right") setX(x() + stage()->stageWidth() - place.right());
}

void FocusSelectionScrollContainer::BuildCells() {
    for (unsigned index = 0; index < items_.size(); ++index) {
        const auto cell = std::make_shared<StripCell>(side_, 0);
        scroller_->addItem(cell);
        PutInCell(items_[index], *cell);
        trackers_.push_back(std::make_unique<ButtonClickTracker>([this, index] { Focus(index); }));
        trackers_.back()->SetTrackedObject(cell);
    }
    // PutInCell has set the plain scale, so an item that kept the focus through a rebuild is
    // enlarged again.
    ShowFocus(true);
    if (listens_) AddEventsListners();
}

void FocusSelectionScrollContainer::PutInCell(const DisplayPtr& item, Container& cell) const {
    // Read before the pivots and the scale change; it is what an axis without a share goes back
    // to.
    const Point before{item->x(), item->y()};
    const auto across = ShareBefore(horizontalAlignment_), down = ShareBefore(verticalAlignment_);
    item->setScale(ScaleToFit(*item, side_ / focusFactor_));
    Utils::AlignPivots(*item, horizontalAlignment_, verticalAlignment_);
    item->setPlace(across ? *across * side_ : before.x, down ? *down * side_ : before.y);
    cell.addChild(item);
}

void FocusSelectionScrollContainer::RemoveCells() {
    trackers_.clear();
    scroller_->stopScrolling();
    scroller_->removeItems();
}

void FocusSelectionScrollContainer::Unload() {
    ShowFocus(false);
    focused_ = nullptr;
    listens_ = false;
    // An item that its owner has meanwhile put elsewhere is left where it is.
    for (const DisplayPtr& item : std::exchange(items_, {})) {
        if (item->within(*scroller_)) item->removeFromParent();
    }
    RemoveCells();
}

void FocusSelectionScrollContainer::dispose() {
    Unload();
    Container::dispose();
}

}  // namespace game
