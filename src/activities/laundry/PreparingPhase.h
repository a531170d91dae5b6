#pragma once

#include <list>

#include "activities/laundry/Basket.h"
#include "activities/laundry/Household.h"
#include "activities/laundry/Piece.h"

namespace game::laundry {

/// The room with the ironing board: the child carries one garment there from the basket.
class PreparingPhase : private Phase {
public:
    using Laid = std::function<void(const Wash& wash)>;  // with that garment first

    PreparingPhase(const Household& house, Layout& room, const Wash& wash, Laid onLaid);

private:
    void ShowBeforeIroningHint() const;
    void beforeIroningStartDrag(Piece& piece);
    void BeforeIroningClothesStopDrag(Piece& piece);

    const Laid onLaid_;
    BasketPtr theBasket_;
    ImagePtr board_;
    std::list<Piece> pieces_;
};

}  // namespace game::laundry
