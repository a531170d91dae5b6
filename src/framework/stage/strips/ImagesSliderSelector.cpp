/*
 * Shows images in a ribbon of slots, lets each be dragged out at its original scale, and fills the
 * gap when the drop handler accepts one. AssignImages must come first, then StartTracking, which
 * arms a drag tracker for each image and, for a sliding row, listens for swipes. In a sliding row
 * all images stand side by side, and first_ picks the page between lowest_ and highest_; otherwise
 * the surplus waits off the display list. Drags and swipes exclude each other through isDragged
 * and swipe_.moved. Drops, swipes and StopTracking end in SlideToPage, which brings the row to
 * rest on a page.
 */
#include "framework/stage/strips/ImagesSliderSelector.h"

#include <cmath>

#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game {

namespace {

// Of a slot's width.
constexpr double PRECENTAGE_BETWEEN_IMAGES = 0.15;
constexpr double PRECENTAGE_CORNER_IMAGES = 0.35;  // shown of the neighbours, at both ends

constexpr double RIBBON_SECONDS = 1.2;  // for the ribbon's whole width

// Longer than the stray that a tap is allowed, so a slightly unsteady tap does not start to move
// the row.
double MinSlideDistance() { return 1.4 * ButtonClickTracker::MAX_DRAG_DIST(); }

/// What lies before the first visible slot, in slot widths.
double Lead(bool slides) { return (slides ? PRECENTAGE_CORNER_IMAGES : 0) + PRECENTAGE_BETWEEN_IMAGES; }

// The inner width is shared out among the slots, the gaps between them and the lead at both ends.
// Three slots that do not slide count 3 + 2 * 0.15 + 2 * 0.15 = 3.6, so 900 inside the margins
// makes slots of 250 with gaps of 37.5.
double SlotWidth(const ImagesSliderSelectorInfo& info, bool slides) {
    const double slots = info.numImagesToShow;
    return info.ribbonWidth * (1 - 2 * info.horizontalMarginPrecentage) /
           (slots + (slots - 1) * PRECENTAGE_BETWEEN_IMAGES + 2 * Lead(slides));
}

/// Moves the object so that a point of its bounds, given in shares of them, lies at the place.
void Hold(DisplayObject& object, Point share, Point place) {
    // Works from the measured bounds, not from the pivot, so the scale must be set before this is
    // called.
    const Rect bounds = object.bounds();
    object.setPlace(object.x() + place.x - bounds.x - share.x * bounds.width,
                    object.y() + place.y - bounds.y - share.y * bounds.height);
}

}  // namespace

// What a slot holds. The image wears sliderScale in the ribbon and origScale while dragged.
// indexInSlider must match the position in slots_, since a drop empties and refills the slot by
// that number.
struct ImagesSliderSelector::SliderImageInfo {
    DisplayPtr image;
    Point origScale, sliderScale;
    unsigned indexInSlider = 0;
    std::unique_ptr<DragDropTracker> tracker;
    bool isDragged = false;
};

ImagesSliderSelector::ImagesSliderSelector(ImagesSliderSelectorInfo info)
    : info_(std::move(info)),
      slides_(info_.isSlideEnabled && info_.numImagesToShow < info_.numImagesTotal),
      slotWidth_(SlotWidth(info_, slides_)),
      slotHeight_(info_.ribbonHeight * (1 - 2 * info_.verticalMarginPrecentage)) {
    ribbon_->setPlace(info_.ribbonX + info_.horizontalMarginPrecentage * info_.ribbonWidth,
                      info_.ribbonY + info_.verticalMarginPrecentage * info_.ribbonHeight);
}

ImagesSliderSelector::~ImagesSliderSelector() = default;

Rect ImagesSliderSelector::ImageRect(unsigned index) const {
    // Positions are cut to whole pixels, the width is not: with slots of 250 and no sliding, slot
    // 0 starts at 37 and slot 1 at 324, from 37 + 287.5.
    const double start = std::trunc(Lead(slides_) * slotWidth_);
    return {std::trunc(start + index * (1 + PRECENTAGE_BETWEEN_IMAGES) * slotWidth_), 0, slotWidth_,
            slotHeight_};
}

// Filling

void ImagesSliderSelector::AssignImages(const std::vector<DisplayPtr>& images, Container& parent) {
    // Checked before anything changes, so a refused call leaves the present images in place.
    if (images.size() > info_.numImagesTotal) throw Error("A ribbon gets more images than it has slots");
    RemoveImages();
    remaining_ = static_cast<unsigned>(images.size());
    first_ = lowest_ = 0;
    // Without images this stays 0; a plain remaining_ - 1 would wrap round.
    highest_ = std::max(remaining_, 1u) - 1;

    double sharedFit = std::numeric_limits<double>::max();
    for (const DisplayPtr& image : images) sharedFit = std::min(sharedFit, FitOf(*image));
    for (unsigned slot = 0; slot < remaining_; ++slot) {
        const DisplayPtr& image = images[slot];
        slots_.push_back(MakeEntry(image, slot, info_.useSharedScale ? sharedFit : FitOf(*image)));
        PutInSlot(*slots_.back());
        // In a row that does not slide, later images stay off the display list until Refill brings
        // them in.
        if (slides_ || slot < info_.numImagesToShow) images_->addChild(image);
    }

    if (slides_) {
        backdrop_ = std::make_shared<Quad>(info_.ribbonWidth, info_.ribbonHeight);
        backdrop_->setPlace(info_.ribbonX, info_.ribbonY);
        backdrop_->setAlpha(0);
        outer_->addChild(backdrop_);
    }
    images_->setX(0);
    ribbon_->addChild(images_);
    outer_->addChild(ribbon_);
    parent.addChild(outer_);
}

double ImagesSliderSelector::FitOf(const DisplayObject& image) const {
    // Measured at the image's present scale, which is why MakeEntry multiplies the two. An image
    // of 500 by 100 in a slot of 250 by 200 gets min(0.5, 2) = 0.5; a small one is enlarged. The
    // floor of 1 avoids a division by zero.
    return std::min(slotWidth_ / std::max(image.width(), 1.0), slotHeight_ / std::max(image.height(), 1.0));
}

ImagesSliderSelector::Entry ImagesSliderSelector::MakeEntry(const DisplayPtr& image, unsigned slot,
                                                            double fit) {
    const auto entry = std::make_shared<SliderImageInfo>();
    entry->image = image;
    entry->origScale = {image->scaleX(), image->scaleY()};
    entry->sliderScale = {fit * image->scaleX(), fit * image->scaleY()};
    entry->indexInSlider = slot;
    entry->tracker = std::make_unique<DragDropTracker>(
        std::bind_front(&ImagesSliderSelector::ImageDragStart, this),
        [this](const DisplayPtr& dragged) { ImageDragStop(dragged); },
        [this](const DisplayPtr& dragged) { ImageDragMove(dragged); });
    return entry;
}

void ImagesSliderSelector::PutInSlot(SliderImageInfo& entry) const {
    entry.isDragged = false;
    entry.image->setScale(entry.sliderScale.x, entry.sliderScale.y);
    Hold(*entry.image, {0.5, 0.5}, ImageRect(entry.indexInSlider).centre());
}

void ImagesSliderSelector::StartTracking() {
    // Stopping first ends the earlier swipe listener and settles whatever was under way, so a
    // repeated call does not listen twice.
    StopTracking();
    for (const Entry& entry : slots_) {
        if (entry) entry->tracker->StartTracking(entry->image);
    }
    if (slides_) outer_->touched.listen(swipes_, [this](TouchEvent& event) { HearSlide(event); });
}

void ImagesSliderSelector::StopTracking() {
    swipes_.end();
    for (const Entry& entry : slots_) {
        if (!entry) continue;
        entry->tracker->StopTracking();
        if (entry->isDragged) PutInSlot(*entry);
    }
    // Comes after the loop, because it would leave the row alone while an image still counts as
    // dragged.
    SlideToPage();
}

void ImagesSliderSelector::RemoveImages() {
    StopTracking();
    // StopTracking may just have started a slide to the page; it must not go on moving the row of
    // the next game.
    sliding_.end();
    slots_.clear();
    images_->removeChildren();
    outer_->removeChildren();
    outer_->removeFromParent();
    backdrop_ = nullptr;
}

// Dragging

ImagesSliderSelector::Entry ImagesSliderSelector::EntryOf(const DisplayPtr& image) const {
    // The image must be in a slot. The result is a copy that shares ownership, on which the count
    // in ImageDragStop relies.
    return *std::find_if(slots_.begin(), slots_.end(),
                         [&](const Entry& entry) { return entry && entry->image == image; });
}

bool ImagesSliderSelector::IsAnyDragged() const {
    return std::any_of(slots_.begin(), slots_.end(),
                       [](const Entry& entry) { return entry && entry->isDragged; });
}

void ImagesSliderSelector::ImageDragStart(const DisplayPtr& image, DragDropTracker& tracker,
                                          const Touch* touch) {
    if (swipe_.moved) return tracker.StartTracking();  // another finger leads the row: no drag
    // Forgets a finger that is down but has not yet moved far enough to lead the row, and halts
    // the row under the drag.
    swipe_ = {};
    sliding_.end();

    const Entry entry = EntryOf(image);
    entry->isDragged = true;
    const Point finger = touch->in(*images_);
    const Rect small = image->bounds();
    // Taken as a share of the small image, before the scale changes: a finger at a quarter of its
    // width is still at a quarter of the full-sized one. Without that option the middle of the
    // bottom edge goes to the finger.
    const Point touched{(finger.x - small.x) / small.width, (finger.y - small.y) / small.height};
    image->setScale(entry->origScale.x, entry->origScale.y);
    Hold(*image, info_.useFingerRelativePositionOnDragStart ? touched : Point{0.5, 1}, finger);
    outer_->parent()->addChild(outer_);
    images_->addChild(image);
    if (info_.onStartDrag) info_.onStartDrag(image);
}

void ImagesSliderSelector::ImageDragMove(const DisplayPtr& image) {
    KeepAboveBanner(*image);
    if (info_.onObjMove) info_.onObjMove(image);
}

void ImagesSliderSelector::KeepAboveBanner(DisplayObject& image) const {
    const Stage& stage = Loop::current().stage();
    // On a stage 1024 high with a banner of 90, a bottom edge at 950 is 16 too low.
    const double tooLow = image.boundsIn(stage).bottom() - (stage.stageHeight() - info_.bannerHeight);
    if (tooLow > 0) image.setY(image.y() - tooLow);
}

void ImagesSliderSelector::ImageDragStop(const DisplayPtr& image) {
    const Entry entry = EntryOf(image);
    entry->isDragged = false;
    KeepAboveBanner(*image);
    // Copied, since the handler may remove the images or destroy this selector. Until the count
    // below is checked, no member may be touched.
    const auto onStopDrag = info_.onStopDrag;
    const bool used = onStopDrag && onStopDrag(image);
    // slots_ shares each entry, so a count of one means that the slots were cleared meanwhile and
    // just this local copy is left.
    if (entry.use_count() == 1) return;  // the handler has ended this game
    if (used) {
        entry->tracker->StopTracking();
        images_->removeChild(image);
        slots_[entry->indexInSlider] = nullptr;
        // Must go down before Refill, as TakeWaitingSlot uses the new count as a slot number.
        --remaining_;
        Refill(entry->indexInSlider);
    } else {
        PutInSlot(*entry);
    }
    SlideToPage();
    // Last of all and through a copy, so this handler, too, may end the game.
    if (const auto tell = info_.onEmptySelector; tell && remaining_ == 0) tell();
}

void ImagesSliderSelector::Refill(unsigned slot) {
    const unsigned from = TakeWaitingSlot();
    // The two are equal when the used image stood at the end of the row that gives one up: the row
    // gets shorter and nothing moves.
    if (from == NONE || from == slot) return;
    const Entry entry = slots_[slot] = std::exchange(slots_[from], nullptr);
    entry->indexInSlider = slot;
    // An image under another finger just gets its new slot number, and goes there if it snaps
    // back.
    if (!entry->isDragged) PutInSlot(*entry);
    images_->addChildAt(entry->image, 0);
}

/// The one whose image is the next to move up, or NONE.
unsigned ImagesSliderSelector::TakeWaitingSlot() {
    // Those that wait lie directly behind the visible slots, and the last one goes first. Of five
    // images with three shown, the first use leaves 4 and takes slot 4, the next takes slot 3, and
    // then gaps stay open.
    if (!slides_) return remaining_ >= info_.numImagesToShow ? remaining_ : NONE;
    if (!HasMorePages()) return NONE;
    // Takes from the right end while something lies beyond the visible page, else from the left,
    // so first_ keeps a full page within the row. With slots 0 to 4 and three shown, page 0 takes
    // slot 4 and page 2 takes slot 0.
    return first_ + info_.numImagesToShow <= highest_ ? highest_-- : lowest_++;
}

// Sliding

void ImagesSliderSelector::HearSlide(TouchEvent& event) {
    if (!HasMorePages() || IsAnyDragged()) return;
    const Touch* began = event.on(*backdrop_, Touch::began);
    // A new finger on the backdrop may take over until the row has moved; a finger of 0 means that
    // there is no swipe.
    if (began && !swipe_.moved) swipe_ = {.finger = began->id, .startX = began->global.x};
    if (swipe_.finger == 0) return;

    const Touch* touch = event.withId(swipe_.finger);
    // A finger that is lost or leaves the ribbon sends the row back without turning the page.
    if (!touch || touch->cancelled || !backdrop_->bounds().contains(touch->in(*outer_))) return SlideToPage();
    event.stopped = swipe_.moved;
    const double way = touch->global.x - swipe_.startX;
    if (touch->phase == Touch::ended) {
        if (swipe_.moved) TurnPage(way < 0);
        return SlideToPage();
    }
    if (touch->phase != Touch::moved || (!swipe_.moved && std::abs(way) < MinSlideDistance())) return;
    swipe_.moved = true;
    sliding_.end();
    // Adds the finger's last step alone, so the row does not jump by the whole distance that it
    // took to count as a swipe.
    images_->setX(images_->x() + touch->in(*ribbon_).x - touch->previousIn(*ribbon_).x);
}

void ImagesSliderSelector::TurnPage(bool forward) {
    const unsigned page = info_.numImagesToShow;
    // Needs more than a page in the row, which HearSlide has checked; otherwise the unsigned sums
    // could wrap. With slots 0 to 4 and three shown, forward from 0 gives min(3, 2) = 2, and back
    // from 2 gives max(2, 3) - 3 = 0.
    first_ = forward ? std::min(first_ + page, highest_ + 1 - page) : std::max(first_, lowest_ + page) - page;
}

/// Ends a swipe, too.
void ImagesSliderSelector::SlideToPage() {
    swipe_ = {};
    if (!slides_ || IsAnyDragged()) return;
    // The row's x that brings the first visible slot to the lead. With slots of 200 and first_ at
    // 2 that is about -460, which from 0 in a ribbon 1000 wide takes about 0.55 seconds.
    const double target = Lead(true) * slotWidth_ - ImageRect(first_).x;
    const double seconds = RIBBON_SECONDS * std::abs(target - images_->x()) / info_.ribbonWidth;
    Loop::current().clock().tween(sliding_.anew(), *images_, seconds).x(target);
}

}  // namespace game
