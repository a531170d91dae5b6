#pragma once

#include "activities/laundry/Basket.h"
#include "activities/laundry/Detergent.h"

namespace game::laundry {

/// The machine, before the laundry room: the basket's clothes go in as one bundle, then the detergent, and
/// the button starts five seconds of washing.
class WashingPhase : private Phase {
public:
    WashingPhase(const Household& house, const Layout& shelf, Layout& machine, BasketPtr basket,
                 std::function<void()> onWashed);

private:
    void ShowPutClothesInMachineHint() const;
    void AllClothesStartDrag();
    void AllClothesStopDrag();
    void CloseWashMachine();
    void OfferPowerButton();
    void MachinePowerbuttonClicked();
    void StartTimer();

    const Layout& shelf_;
    Layout& machine_;
    const BasketPtr basket_;
    const std::function<void()> onWashed_;
    DragDropTracker washingClothesTracker_;
    std::optional<Detergent> detergent_;
    Scope power_{&life()}, spinning_{&life()};
};

}  // namespace game::laundry
