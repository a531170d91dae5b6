#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/effects/Scroller.h"
#include "framework/Common.h"

namespace game {

class ParticleAnimator;
class RibbonButtons;
class SceneAssets;

/// A row or column of square cells. A drag along it scrolls; when the finger leaves the strip, the item that
/// it touched comes along. Accepted at its drop, the item has left for good; else it is back in its cell.
///
///     <scroller_config x="0" y="960" width="768" height="216" orientation="horizontal" scale_width="x">
///         <init_effect path="particles/stars"/>   the items pop in one by one
///     </scroller_config>
///
/// An upright one may name pictures, `up_button` and `down_button`, files of its scene.
class DetachableScrollContainer : public Scroller {
public:
    using ItemList = std::vector<DisplayPtr>;
    using DropHandler = std::function<void(const DisplayPtr& item)>;  // on the stage, where it was let go

    explicit DetachableScrollContainer(const Xml& xml = {}, DropHandler itemDropHandler = nullptr,
                                       SceneAssets* files = nullptr);
    ~DetachableScrollContainer() override;

    struct Landing {
        Transition transition = linear;
        double delay = 0;
    };
    std::optional<Landing> ItemsTransitionOnSet;  // new items fly into their cells

    // The items stay their owner's. With new ones the strip listens.
    void Items(ItemList items) { Items(std::make_shared<ItemList>(std::move(items))); }
    void Items(std::shared_ptr<ItemList> items);  // this very list loses what leaves
    const ItemList& Items() const { return *list_; }

    void AddEventsListners();
    void RemoveEventsListners();  // an item that is out comes back

    Notice<> itemLeft;                      // with a finger
    bool CancelCurrentDeatachment = false;  // set by the drop handler: refused

    unsigned VisibleImagesCount() const { return unsignedFrom(length_ / side_); }
    double ItemHeight() const { return side_; }

    std::string_view className() const override { return "DetachableScrollContainer"; }
    void dispose() override;

private:
    struct Config;
    struct Entry {
        DisplayPtr item;
        ContainerPtr cell;
        Point pivot, scale;  // as it was handed over
    };
    DetachableScrollContainer(const Config& config, DropHandler itemDropHandler, SceneAssets* files);

    void Clear();
    void Land(const Entry& entry);
    void PutInCell(const Entry& entry) const;
    void PopIn(std::size_t index);
    void Ready();

    void Hear(const TouchEvent& event);
    void Take(const Touch& touch);
    void Follow(const Touch& touch);
    void Drop();
    void Cancel();

    const double side_, length_;
    const DropHandler itemDropHandler_;
    std::unique_ptr<ParticleAnimator> effect_;  // or none
    std::unique_ptr<RibbonButtons> buttons_;    // or none

    std::shared_ptr<ItemList> list_ = std::make_shared<ItemList>();
    std::vector<Entry> entries_;
    bool isReady_ = true, isPaused_ = false;

    struct Held {
        Entry entry;
        int finger;
        Point point;  // of the item, under the finger
        bool detached = false;
    };
    std::optional<Held> held_;

    Clock clock_;
    Scope filling_{&life()}, touches_{&life()};
};

}  // namespace game
