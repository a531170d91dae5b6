#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/display/LeadingFinger.h"
#include "framework/stage/strips/PageDotsInterface.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

/// Cards in pages side by side, of which the neighbours' edges show. A swipe turns one page.
/// It lays itself out as it is first shown, and may be hidden and shown again;
/// cards, plate and dots stay their owner's.
class CardsGrid : public Container {
public:
    struct Layout {
        double grid_height, starting_y;  // of the card area, as fractions of the stage height
        int num_rows, num_cols;          // a page
        double margin_percent = 0.1;     // between cards, as a fraction of the largest one
        DisplayPtr bgImage = nullptr;    // a plate behind the cards, on the stage by its owner's hand
        double slideTime = 0;            // seconds for a whole stage width; 0: 0.6
        double grid_width = 1;           // of the stage width; else than 1 for a single page only
        double xPartialItemMargin = 0;   // how much of a neighbour's card shows; 0: the margin
        bool resizeOnScroll = false;     // cards near the middle are larger: they must be containers
        ButtonClickTracker::Handler clickHandler = nullptr;
    };
    CardsGrid(std::vector<DisplayPtr> items, const Layout& layout);

    // Before it is first shown.
    void DisableFullScreenTouchTracking() { isFullScreenTouch_ = false; }  // swipes on the card area only
    void xLimitMinMax(double fraction) { xLimit_ = fraction; }  // how far it may be pulled past its ends
    void AlignLeftOnFirstPage(bool align) { alignLeft_ = align; }
    void slideIsEnable(bool enable) { slideIsEnable_ = enable; }  // whether it listens from the first showing
    bool slideIsEnable() const { return slideIsEnable_; }

    std::function<void(unsigned pageIndex)> onCurrentPageIndexChange;
    void pagesDots(PageDotsInterface* dots) { dots_ = dots; }  // or none; its owner's

    void AddEventsListener();
    void RemoveEventsListener();
    void ManageTouch(bool disable);  // swipes alone, also of a single page

    unsigned GetCurrentPage() const { return page_; }
    void SetCurrentPage(unsigned index);              // tells it, and moves nothing
    void AdjustClipsLocations(bool useTween = true);  // brings the present page to its place
    void StopSliding() { slide_.end(); }              // where it is
    const std::vector<double>& PageCenters() const { return centres_; }

    const std::vector<DisplayPtr>& items() const { return items_; }
    void RemoveItem(int itemIndex);                                  // the following ones close up
    void SwapItem(const DisplayPtr& card, const DisplayPtr& other);  // the other one takes its place and size
    unsigned numItemsInPage() const { return static_cast<unsigned>(layout_.num_rows * layout_.num_cols); }
    unsigned numPages() const { return pages_; }
    void numPages(unsigned pages) { pages_ = pages; }

    double scaleFactor() const { return scaleFactor_; }  // by which a card in the middle is larger
    void scaleFactor(double factor) { scaleFactor_ = factor; }
    using Trackers = std::map<std::string, std::unique_ptr<ButtonClickTracker>>;
    const Trackers& clickTrackers() const { return trackers_; }  // by the cards' names

    std::string_view className() const override { return "CardsGrid"; }

private:
    double partial() const;  // fraction of a card
    void Appear();
    void LoadGrid();
    void PlaceCard(std::size_t index, Point cell, double cellWidth, double cellHeight, double scale);
    void AddTouchArea();

    void Hear(TouchEvent& event);
    void Drag(int x);
    void DropClips(int x);
    void MoveTo(double x);
    double Limited(double x) const { return std::clamp(x, lowest_, highest_); }
    void ResizeCards();

    std::vector<DisplayPtr> items_;
    const Layout layout_;
    unsigned pages_;
    unsigned page_ = 0;
    bool isFullScreenTouch_ = true, alignLeft_ = false, slideIsEnable_ = true;
    double xLimit_ = 0, scaleFactor_ = 0.15;
    PageDotsInterface* dots_ = nullptr;

    ContainerPtr strip_ = std::make_shared<Container>();  // the touch area, then the cards
    std::vector<Point> places_;                           // of the cards at rest
    std::vector<double> centres_;
    double lowest_ = 0, highest_ = 0;  // of the strip's x
    double cardScale_ = 1;             // at rest
    Trackers trackers_;

    struct Swipe {
        LeadingFinger finger;
        int startX = 0, lastX = 0, distance = 0;  // whole stage pixels
    };
    Swipe swipe_;
    bool resting_ = false;  // the last slide has ended

    Scope showing_{&life()}, swipes_{&life()}, frames_{&life()}, slide_{&life()};
};

}  // namespace game
