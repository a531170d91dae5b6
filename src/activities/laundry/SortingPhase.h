#pragma once

#include <list>

#include "activities/laundry/Basket.h"
#include "activities/laundry/Household.h"
#include "activities/laundry/Piece.h"
#include "engine/display/Pile.h"

namespace game::laundry {

/// The laundry room with its heap: each garment goes into the basket of its colour, and then a tap chooses
/// one basket. The room stays in view while that is washed.
class SortingPhase : private Phase {
public:
    struct Room {
        Layout &background, &heap, &shelf;
    };
    using Chosen = std::function<void(const BasketPtr& basket, const Wash& wash)>;

    SortingPhase(const Household& house, const Room& room, Chosen onChosen);

private:
    /// One of the two colours.
    struct Side {
        BasketPtr basket;
        std::vector<std::string> sorted;  // in the order of their drops
    };

    void Deal(Kind kind, std::vector<std::string>& dealt) const;
    Side& SideOf(const Piece& piece);
    void ClothesStartDrag(Piece& piece);
    void basketHint(const Basket& basket);
    void ClothesStopDrag(Piece& piece);
    void Accept(Piece& piece, Side& side);
    void OfferBaskets();
    void Choose(const Side& chosen, const Side& other);

    Layout& heap_;
    const Chosen onChosen_;
    const ContainerPtr pile_ = std::make_shared<Pile>();
    std::list<Piece> pieces_;
    Side whiteBasket_, coloredBasket_;
    ImagePtr arrow_;
    std::vector<Tween> slides_;
    Scope arrowTween_{&life()}, choosing_{&life()};
};

}  // namespace game::laundry
