#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/display/Filter.h"
#include "engine/effects/Scroller.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

/// A scrolling strip of square cells on a dark band. A tapped item comes to the middle, grows and glows.
///
///     <scroller_config x="0" y="980" width="768" height="150" scale_width="x" visible_items_count="5"/>
///
/// Also: `orientation`, `item_selection_scale_factor`, `bg_scale_factor`, `item_horizontal_alignment`,
/// `item_vertical_alignment`, `align`.
class FocusSelectionScrollContainer : public Container {
public:
    using Handler = std::function<void(const DisplayPtr& item)>;
    FocusSelectionScrollContainer(const Xml& xml, Handler onSelectionChanged);

    void Items(std::vector<DisplayPtr> items);  // their owner's; none has the focus, and taps are off
    const std::vector<DisplayPtr>& Items() const { return items_; }
    void AddEventsListners();
    void RemoveEventsListners();

    void Scroll(unsigned itemIndex, bool animateClick = false);  // to the middle; and as if it were tapped
    unsigned SelectedItem() const { return selectedItem_; }      // the last one scrolled to

    void setHeight(double height) override;  // builds the cells anew
    void AdjustBackground();
    void Unload();

    std::string_view className() const override { return "FocusSelectionScrollContainer"; }
    void dispose() override;

private:
    void Assemble();
    void AlignOnStage();
    void BuildCells();
    void RemoveCells();
    void PutInCell(const DisplayPtr& item, Container& cell) const;
    void Focus(unsigned itemIndex);
    void ShowFocus(bool on);

    const Handler onSelectionChanged_;
    const bool isHorizontal_;
    const double focusFactor_;
    const std::string align_, horizontalAlignment_, verticalAlignment_;
    double length_, side_;

    std::shared_ptr<Quad> background_;
    std::shared_ptr<Scroller> scroller_;
    const FilterPtr glow_ = Filter::glow(0xffffff, 1, 1, 0.1);

    std::vector<DisplayPtr> items_;
    std::vector<std::unique_ptr<ButtonClickTracker>> trackers_;  // of the cells
    bool listens_ = false;
    unsigned selectedItem_ = 0;
    DisplayPtr focused_;  // or none
};

}  // namespace game
