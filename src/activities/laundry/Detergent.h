#pragma once

#include "activities/laundry/Garments.h"
#include "activities/laundry/Household.h"
#include "activities/laundry/Layout.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::laundry {

/// The bottle of the wash's colour calls from the shelf. Carried to the machine's drawer it pours by itself,
/// and the drawer fills; let go earlier, it is back as it was.
class Detergent : private Phase {
public:
    Detergent(const Household& house, const Layout& shelf, const Layout& machine, Kind kind,
              std::function<void()> onFilled);

private:
    void ShowDetergentHint() const;
    void Call();  // by the hint and a pulse
    void DetergentStartDrag();
    void DetergentMoveDrag();
    void DetergentStopDrag();
    void TweenCover();
    void Pour();
    void PutBack();
    void Fill();
    ClipPtr PlayInDrawer(const std::vector<TexturePtr>& frames, double framesPerSecond);

    const Layout& machine_;
    const Kind kind_;
    const std::function<void()> onFilled_;
    const ContainerPtr detergent_ = std::make_shared<Container>();  // bottle and cap on the shelf
    const ImagePtr bottle_, cover_;
    const Point bottlePlace_, coverPlace_;
    const std::vector<TexturePtr> drawer_;  // as it opens
    ClipPtr drawerMovie_;
    DragDropTracker detergentTracker_;
    Scope detergentTween_{&life()}, uncovering_{&life()};
};

}  // namespace game::laundry
