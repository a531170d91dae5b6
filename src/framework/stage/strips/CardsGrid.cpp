#include "framework/stage/strips/CardsGrid.h"

#include <cmath>

#include "engine/display/Touches.h"

namespace game {

namespace {

constexpr double SLIDE_SECONDS = 0.6;
constexpr double CLOSE_UP_SECONDS = 0.3;

unsigned PagesFor(std::size_t cards, const CardsGrid::Layout& layout) {
    if (layout.num_rows < 1 || layout.num_cols < 1)
        throw Error("A grid of cards needs num_rows and num_cols");
    const auto inPage = static_cast<std::size_t>(layout.num_rows * layout.num_cols);
    return static_cast<unsigned>((cards + inPage - 1) / inPage);
}

/// The largest of the cards' sizes. An empty card still takes some room.
Point LargestSize(const std::vector<DisplayPtr>& cards) {
    Point size{1, 1};
    for (const DisplayPtr& card : cards)
        size = {std::max(size.x, card->width()), std::max(size.y, card->height())};
    return size;
}

}  // namespace

CardsGrid::CardsGrid(std::vector<DisplayPtr> items, const Layout& layout)
    : items_(std::move(items)), layout_(layout), pages_(PagesFor(items_.size(), layout)) {
    if (pages_ > 1 && layout_.grid_width != 1) throw Error("unsupported mode!!");
    addedToStage.listen(showing_, [this] { Appear(); });
}

double CardsGrid::partial() const {
    if (layout_.xPartialItemMargin > 0) return layout_.xPartialItemMargin;
    return layout_.margin_percent > 0 ? layout_.margin_percent : 0.1;
}

// Its first showing

void CardsGrid::Appear() {
    showing_.end();
    removedFromStage.listen(showing_, [this] { StopSliding(); });
    LoadGrid();
    if (slideIsEnable_ && pages_ > 1) ManageTouch(false);
    AdjustClipsLocations(false);
}

void CardsGrid::LoadGrid() {
    const double width = stage()->stageWidth(), height = stage()->stageHeight();
    const double areaWidth = layout_.grid_width * width, areaHeight = layout_.grid_height * height;
    const int rows = layout_.num_rows, cols = layout_.num_cols;
    setPlace((width - areaWidth) / 2, height * layout_.starting_y);

    const Point card = LargestSize(items_);
    const double margin = layout_.margin_percent;
    const double scale = std::min(areaWidth / (card.x * (cols + 2 * partial() + margin * (cols + 1))),
                                  areaHeight / (card.y * (rows + margin * (rows + 1))));
    const double cellWidth = card.x * scale, cellHeight = card.y * scale;
    // What is left over is shared out between the cells.
    const double inset = partial() * cellWidth;
    const double gapX = (areaWidth - cols * cellWidth - 2 * inset) / (cols + 1);
    const double gapY = (areaHeight - rows * cellHeight) / (rows + 1);

    if (const DisplayPtr& plate = layout_.bgImage) {
        const double x = pages_ > 1 ? gapX / 2 : gapX;
        plate->setPlace(x, height * layout_.starting_y);
        plate->setWidth(width - 2 * x);
        plate->setHeight(rows * cellHeight + (rows + 1) * gapY);
        plate->touchable = false;
        plate->setVisible(true);
    }

    const double pageStep = width - gapX - 2 * inset;
    for (unsigned page = 0; page < pages_; ++page) centres_.push_back(page * pageStep + width / 2);
    for (std::size_t i = 0; i < items_.size(); ++i) {
        const auto place = static_cast<int>(i % numItemsInPage());
        const int row = place / cols, col = place % cols;
        const double page = static_cast<double>(i / numItemsInPage());
        const Point cell{page * pageStep + inset + (col + 1) * gapX + col * cellWidth,
                         (row + 1) * gapY + row * cellHeight};
        PlaceCard(i, cell, cellWidth, cellHeight, scale);
    }
    if (!items_.empty()) cardScale_ = items_.front()->scale();

    lowest_ = -2147483648.0, highest_ = 2147483647;
    if (xLimit_ > 0 && !centres_.empty()) {
        lowest_ = std::trunc(-(centres_.back() - width * (0.5 - xLimit_)));
        highest_ = std::trunc(width * xLimit_);
    }
    AddTouchArea();
    addChild(strip_);
    if (dots_) dots_->AddImage(page_);
}

void CardsGrid::PlaceCard(std::size_t index, Point cell, double cellWidth, double cellHeight, double scale) {
    const DisplayPtr& card = items_[index];
    card->setWidth(card->width() * scale);
    card->setHeight(card->height() * scale);
    if (layout_.resizeOnScroll) {
        const Point centre = card->ownBounds().centre();
        card->setPivot(centre.x, centre.y);
    }
    strip_->addChild(card);
    const Point centre = card->bounds().centre();
    places_.push_back(
        {card->x() + cell.x + cellWidth / 2 - centre.x, card->y() + cell.y + cellHeight / 2 - centre.y});
    card->setPlace(places_.back().x, places_.back().y);

    if (!layout_.clickHandler) return;
    auto& tracker = trackers_[card->name];
    tracker = std::make_unique<ButtonClickTracker>(layout_.clickHandler);
    tracker->StartTracking(card);
}

/// Catches the swipes that start between the cards, on all pages.
void CardsGrid::AddTouchArea() {
    const double width = stage()->stageWidth(), height = stage()->stageHeight();
    const auto area = std::make_shared<Quad>(centres_.empty() ? width : centres_.back() + width / 2,
                                             isFullScreenTouch_ ? height : layout_.grid_height * height, 0);
    area->setAlpha(0);
    area->name = "touch_area";
    strip_->addChildAt(area, 0);
}

// Swipes

void CardsGrid::AddEventsListener() {
    if (pages_ > 1) {
        ManageTouch(false);
        AdjustClipsLocations();  // a swipe may have been broken off
    }
    if (!layout_.resizeOnScroll) return;
    frame.listen(frames_.anew(), [this] {
        if (!resting_) ResizeCards();
    });
}

void CardsGrid::RemoveEventsListener() {
    ManageTouch(true);
    frames_.end();
}

void CardsGrid::ManageTouch(bool disable) {
    swipes_.end();
    if (!disable) touched.listen(swipes_, [this](TouchEvent& event) { Hear(event); });
}

void CardsGrid::Hear(TouchEvent& event) {
    LeadingFinger finger = swipe_.finger;
    if (finger.begin(event, *this)) swipe_ = {};
    const Touch* touch = finger.follow(event, *this);
    if (!touch) return;
    if (finger.id() != swipe_.finger.id()) swipe_.startX = swipe_.lastX = wholeFrom(finger.start().x);
    swipe_.finger = finger;
    if (touch->phase == Touch::moved) {
        Drag(wholeFrom(touch->global.x));
        // A thumb that rests on a card doesn't open it.
        if (touch->travels && swipe_.distance > 0) stage()->touches().letGoOf(*this, touch->id);
    }
    if (touch->phase == Touch::ended) DropClips(wholeFrom(touch->global.x));
}

void CardsGrid::Drag(int x) {
    if (std::abs(x - swipe_.startX) < static_cast<int>(ButtonClickTracker::MAX_DRAG_DIST())) return;
    slide_.end();  // the finger leads
    swipe_.distance += std::abs(x - swipe_.lastX);
    MoveTo(Limited(strip_->x() + x - swipe_.lastX));
    swipe_.lastX = x;
}

void CardsGrid::DropClips(int x) {
    const Swipe swipe = std::exchange(swipe_, {});
    if (swipe.distance < static_cast<int>(ButtonClickTracker::MAX_DRAG_DIST())) return;
    const unsigned before = page_;
    if (x < swipe.startX) {
        if (page_ + 1 < pages_) ++page_;
    } else if (page_ > 0) {
        --page_;
    }
    if (page_ != before) {
        if (onCurrentPageIndexChange) onCurrentPageIndexChange(page_);
        if (dots_) dots_->AddImage(page_);
    }
    AdjustClipsLocations();
}

// Pages

void CardsGrid::SetCurrentPage(unsigned index) {
    if (index == page_) return;
    page_ = index;
    if (dots_) dots_->AddImage(page_);
    if (onCurrentPageIndexChange) onCurrentPageIndexChange(page_);
}

void CardsGrid::AdjustClipsLocations(bool useTween) {
    if (page_ >= centres_.size()) return;
    const double width = Loop::current().stage().stageWidth();
    const int distance = wholeFrom(std::trunc(width / 2) - (strip_->x() + centres_[page_]));
    double target = Limited(strip_->x() + distance);
    if (alignLeft_ && page_ == 0 && !items_.empty()) target -= items_.front()->width() * partial();

    slide_.end();
    if (!useTween || !stage()) return MoveTo(target);
    resting_ = false;
    const double seconds = layout_.slideTime > 0 ? layout_.slideTime : SLIDE_SECONDS;
    Loop::current()
        .clock()
        .tween(slide_, *strip_, std::abs(distance) / width * seconds)
        .x(target)
        .then([this] {
            resting_ = true;
            ResizeCards();
        });
}

void CardsGrid::MoveTo(double x) {
    strip_->setX(x);
    ResizeCards();
}

void CardsGrid::ResizeCards() {
    if (!layout_.resizeOnScroll || !stage()) return;
    const double middle = stage()->stageWidth() / 2;
    for (const DisplayPtr& card : items_) {
        const double away = std::abs(card->boundsIn(*stage()).centre().x - middle);
        card->setScale(cardScale_ + std::max(middle - away, 0.0) / middle * scaleFactor_);
    }
}

void CardsGrid::RemoveItem(int itemIndex) {
    const auto index = static_cast<std::size_t>(itemIndex);
    const DisplayPtr card = items_.at(index);
    if (items_.size() % numItemsInPage() == (numItemsInPage() == 1 ? 0 : 1)) --pages_;
    items_.erase(items_.begin() + itemIndex);
    card->removeFromParent();
    for (std::size_t i = index; i < items_.size(); ++i) {
        Loop::current()
            .clock()
            .tween(life(), *items_[i], CLOSE_UP_SECONDS)
            .x(places_[i].x)
            .y(places_[i].y)
            .then([this] { ResizeCards(); });
    }
    places_.pop_back();
}

void CardsGrid::SwapItem(const DisplayPtr& card, const DisplayPtr& other) {
    const auto found = std::find(items_.begin(), items_.end(), card);
    if (found == items_.end()) return;
    const DisplayPtr old = std::exchange(*found, other);
    other->setPivot(old->pivotX(), old->pivotY());
    other->setScale(old->scaleX(), old->scaleY());
    other->setPlace(old->x(), old->y());
    if (old->parent() != strip_.get()) return;  // before its first showing
    strip_->addChildAt(other, strip_->indexOf(*old));
    old->removeFromParent();
}

}  // namespace game
