#pragma once

#include <deque>

#include "activities/laundry/Household.h"
#include "activities/laundry/Layout.h"
#include "activities/laundry/Rules.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::laundry {

/// The table from above: one garment after the other glides in, and is rubbed until its wrinkles are gone.
class IroningPhase : private Phase {
public:
    /// The garments are as large as they lay in the basket. The table stands below `top`.
    IroningPhase(const Household& house, Layout& room, std::deque<ImagePtr> garments, double top,
                 std::function<void()> onIroned);

private:
    void SetUpTable(double top);
    void LayNext();
    void ironStartMove();
    void UpdateIronProgressBar(double alpha);
    void ironStopDrag();
    void GlideOut();
    Point IronStart() const;

    Layout& room_;
    std::deque<ImagePtr> beforeIroningClothes_;  // the first lies on the table
    const std::function<void()> onIroned_;
    ImagePtr table_, iron_, track_, fill_, wrinkleLayer_;
    Wrinkles wrinkles_;
    DragDropTracker ironTracker_;
    ParticleAnimator* ironParticle_ = nullptr;
    bool canPlayIroningSound_ = true;
    Scope garment_{&life()};
};

}  // namespace game::laundry
