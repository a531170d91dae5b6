#pragma once

#include <list>

#include "activities/laundry/Basket.h"
#include "activities/laundry/Household.h"
#include "activities/laundry/Piece.h"
#include "activities/laundry/Rules.h"

namespace game::laundry {

void ReportDryingPhase(const std::string& step);

/// The garden: each garment goes from the basket to a peg, and steams until it is dry and gets its tick.
/// Once all hang, the dry ones go back into the basket.
class DryingPhase : private Phase {
public:
    DryingPhase(const Household& house, Layout& garden, const Wash& wash, std::function<void()> onCollected);

private:
    struct Cloth : Piece {
        using Piece::Piece;
        bool isHung = false;
        ImagePtr check;  // from when it is dry
    };

    // Hanging.
    bool IsOneHeld() const { return std::ranges::any_of(clothes_, &Piece::isHeld); }
    void UpdatePulses();
    void ShowHangingHint() const;
    void HangingClothesStartDrag(Cloth& cloth);
    void HangingClothesStopDrag(Cloth& cloth);
    void Hang(Cloth& cloth, const ImagePtr& peg);
    bool AreAllHung() const { return hangedClothesCounter_ == clothes_.size(); }

    // Drying.
    void AddTimerToCloth(Cloth& cloth);
    void clotheFinished(Cloth& cloth);

    // Collecting.
    void EnableClothesGather(Cloth& cloth);
    void ShowClothesCollectingHint() const;
    void ClothesCollectStartDrag(Cloth& cloth);
    void CollectClothesStopDrag(Cloth& cloth);
    void Landed(const ImagePtr& image);

    Layout& garden_;
    const std::function<void()> onCollected_;
    BasketPtr basket_;
    std::list<Cloth> clothes_;
    std::vector<ImagePtr> hangers_;
    Hooks pegs_;
    std::size_t hangedClothesCounter_ = 0, numOfCollectedClothes_ = 0;
    std::optional<Rect> clotheForCollectingHint_;
};

}  // namespace game::laundry
