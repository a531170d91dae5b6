#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/features/decoration/DecorationItemTracker.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

class CardsGrid;
class CoinsCounter;
class ItemsCostManager;

/// A paged row of things to decorate with, across the stage. The child pulls one out, and a fresh copy takes
/// its place: the strip never runs out. A thing with a price must be bought first.
///
///     <stickers num_images="12" images_prefix="dec_" banner_name="decoration_banner">
///         <costs shared_object_name="stickers"> <asset name="0" type="coins" price="40"/> </costs>
///     </stickers>
///
/// The textures are numbered from 1, the prices from 0. In order: Load, AddSelectorObjects,
/// AddEventsListners; RemoveEventsListners, RemoveSelectorObjects.
class DecorationSelector {
public:
    /// What the child has chosen, by a drop or a tap.
    struct Drop {
        /// Named by its number. Dropped, it lies in the selector's parent as it was let go; of a tap, it is
        /// a copy at the design size without a parent.
        DisplayPtr image;
        DecorationItemTracker& tracker;
        ContainerPtr cell;  // now in the strip; with a start handler, its tag is the texture's name
        bool selectorClick;
    };
    // The bits of the stop handler's answer. With none, the image stays and the child chooses on.
    static constexpr unsigned ON_STOP_DRAG_DISPOSE_IMAGE = 1;
    static constexpr unsigned ON_STOP_DRAG_REMOVE_SELECTOR_EVENTS_LISTNERS = 2;
    using StopHandler = std::function<unsigned(const Drop&)>;

    struct Layout {
        double heightPrecentage, startYPrecentage;  // of the stage's height
        unsigned numColumnsItems = 0;               // a page; 0: five, or six on a lying stage
        ContainerPtr parentObject = nullptr;        // none: the stage
        bool enableStopDragOnClick = false;         // a tap chooses, too
    };

    /// `onSelectionStart` gets the cell that was pulled out, which it may place anew.
    DecorationSelector(const Xml& xml, StopHandler onStopDrag,
                       DecorationItemTracker::Handler onSelectionStart, const Layout& layout);
    DecorationSelector(const DecorationSelector&) = delete;
    DecorationSelector& operator=(const DecorationSelector&) = delete;
    virtual ~DecorationSelector();

    virtual void Load(Scope& scope, std::function<void()> onLoadComplete, const AtlasPtr& atlas = nullptr);
    /// Those named in `lastObjects` come last. Animated, it slides from its last page to its first.
    void AddSelectorObjects(const AtlasPtr& atlas, const std::vector<std::string>& lastObjects = {},
                            bool animate = false);
    void AddEventsListners();
    void RemoveEventsListners(unsigned excludedItem = NONE);  // an item that is out then goes
    void RemoveSelectorObjects(bool isTotalRemove);           // else it is only hidden, and keeps its page
    virtual void Unload() {}

    void coinsCounter(const std::shared_ptr<CoinsCounter>& counter);  // that pays
    void ApplyColor(unsigned color);

    const AssetDimensions* bannerDim() const { return banner_ ? &banner_->dim : nullptr; }
    const std::shared_ptr<CardsGrid>& items() const { return grid_; }  // none until it is shown
    std::vector<ContainerPtr> DecImages() const;                       // the cells, by slot
    std::vector<DecorationItemTracker*> imagesDragTrackers() const;
    const std::string& decImagePrefix() const { return prefix_; }
    double heightPrecentage() const { return heightPrecentage_; }
    unsigned numColumnsItems() const { return numColumnsItems_; }

    /// The item of that number, with or without the prefix; none when there is no such texture.
    virtual DisplayPtr CreateObject(const std::string& textureSuffix, bool onSelector);

    // For owners whose items may be figures.
    virtual void Play(const DisplayPtr& /*obj*/, int /*times*/) {}
    virtual bool IsRewardedVideoSticker(const std::string& /*id*/) const { return false; }
    virtual void DeleteObject(const DisplayPtr& obj) { obj->dispose(); }
    virtual void SelectorOpened() {}
    virtual void SelectorClosed() {}

protected:
    virtual unsigned DecorationStartIndex() const { return 1; }
    virtual unsigned TextureIndex(const Container& cell) const;
    virtual void ScaleObject(DisplayObject& obj, const Container& cell) const;
    virtual void PlaySound(const DisplayPtr& /*obj*/) {}  // of a figure that is dropped
    virtual void OnStartTouch() {}
    virtual void OnStartDrag(const DisplayPtr& item, DecorationItemTracker& tracker);
    virtual void OnStopDrag(const DisplayPtr& item, DecorationItemTracker& tracker);
    virtual StopHandler StopDragCallback() const { return onStopDrag_; }

private:
    struct Slot;  // an item's cell with its trackers

    void BuildItems();
    ContainerPtr MakeCell(unsigned number);
    void Reorder(const std::vector<std::string>& lastObjects);
    void ShowGrid(bool animate);
    void OnItemClickTracker(Slot& slot);
    DisplayPtr Unwrap(Container& cell);
    void EndDrag();
    void DiscardDragged();
    Container& Parent() const;

    const std::string prefix_;
    const StopHandler onStopDrag_;
    const DecorationItemTracker::Handler onSelectionStart_;
    const double heightPrecentage_, startYPrecentage_;
    const unsigned numColumnsItems_;
    const std::weak_ptr<Container> parent_;
    const bool enableStopDragOnClick_;

    std::vector<std::unique_ptr<Slot>> byNumber_;
    std::unique_ptr<ItemsCostManager> costs_;  // or none
    double priceWidth_ = 0.75;
    std::optional<AtlasItemInfo> banner_;

    AtlasPtr atlas_;
    std::vector<Slot*> slots_;  // as they are shown
    std::shared_ptr<CardsGrid> grid_;
    bool listens_ = false;  // a price tag starts its item's trackers on its own
    struct Drag {
        Slot* slot = nullptr;
        DisplayPtr item;
    };
    Drag drag_;
};

}  // namespace game
