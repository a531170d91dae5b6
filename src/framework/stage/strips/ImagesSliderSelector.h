#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Common.h"

namespace game {

class DragDropTracker;

struct ImagesSliderSelectorInfo {
    unsigned numImagesToShow = 0, numImagesTotal = 0;                           // slots
    double verticalMarginPrecentage = 0.05, horizontalMarginPrecentage = 0.05;  // of the ribbon's size
    double ribbonX = 0, ribbonY = 0, ribbonWidth = 0, ribbonHeight = 0;
    bool isSlideEnabled = false;  // all images stand in one row, which a swipe between them pages
    bool useSharedScale = false;  // one scale for all: the largest that fits each
    bool useFingerRelativePositionOnDragStart = false;  // else an image stands on the finger
    std::function<void(const DisplayPtr& image)> onStartDrag = nullptr;
    std::function<bool(const DisplayPtr& image)> onStopDrag =
        nullptr;  // true: used, and taken out by its owner
    std::function<void(const DisplayPtr& image)> onObjMove = nullptr;
    std::function<void()> onEmptySelector = nullptr;
    double bannerHeight = 0;  // a dragged image stays above it
};

/// A ribbon of slots, each with an image to drag out in the size that it came with. One that is used makes
/// room for one of those that wait; any other snaps back. The images stay their owner's.
class ImagesSliderSelector {
public:
    explicit ImagesSliderSelector(ImagesSliderSelectorInfo info);
    ImagesSliderSelector(const ImagesSliderSelector&) = delete;
    ImagesSliderSelector& operator=(const ImagesSliderSelector&) = delete;
    ~ImagesSliderSelector();

    void AssignImages(const std::vector<DisplayPtr>& images, Container& parent);  // a new game
    void StartTracking();
    void StopTracking();  // an image that is out snaps back
    void RemoveImages();

    Rect ImageRect(unsigned index) const;  // a slot, from the row's start
    const ImagesSliderSelectorInfo& selectorInfo() const { return info_; }

private:
    struct SliderImageInfo;
    using Entry = std::shared_ptr<SliderImageInfo>;

    double FitOf(const DisplayObject& image) const;
    Entry MakeEntry(const DisplayPtr& image, unsigned slot, double fit);
    void PutInSlot(SliderImageInfo& entry) const;
    Entry EntryOf(const DisplayPtr& image) const;
    bool IsAnyDragged() const;

    void ImageDragStart(const DisplayPtr& image, DragDropTracker& tracker, const Touch* touch);
    void ImageDragMove(const DisplayPtr& image);
    void ImageDragStop(const DisplayPtr& image);
    void KeepAboveBanner(DisplayObject& image) const;
    void Refill(unsigned slot);
    unsigned TakeWaitingSlot();

    bool HasMorePages() const { return slides_ && highest_ - lowest_ >= info_.numImagesToShow; }
    void HearSlide(TouchEvent& event);
    void TurnPage(bool forward);
    void SlideToPage();

    const ImagesSliderSelectorInfo info_;
    const bool slides_;
    const double slotWidth_, slotHeight_;

    const ContainerPtr outer_ = std::make_shared<Container>();  // the backdrop, then the ribbon
    const ContainerPtr ribbon_ = std::make_shared<Container>();
    const ContainerPtr images_ = std::make_shared<Container>();  // slides in the ribbon
    DisplayPtr backdrop_;                                        // takes the swipes

    std::vector<Entry> slots_;  // an empty one holds none
    unsigned remaining_ = 0;
    unsigned first_ = 0, lowest_ = 0, highest_ = 0;  // slots: the first visible one, the ends of the row

    struct Swipe {
        int finger = 0;
        double startX = 0;
        bool moved = false;
    };
    Swipe swipe_;
    Scope swipes_{nullptr}, sliding_{nullptr};
};

}  // namespace game
