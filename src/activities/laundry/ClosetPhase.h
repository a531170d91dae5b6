#pragma once

#include "activities/laundry/Household.h"
#include "activities/laundry/Layout.h"
#include "activities/laundry/Rules.h"
#include "framework/stage/strips/DetachableScrollContainer.h"

namespace game::laundry {

/// The wardrobe: each garment goes from the strip onto any free hanger.
class ClosetPhase : private Phase {
public:
    /// The garments are the clean ones, as large as they are carried.
    ClosetPhase(const Household& house, Layout& closet, std::vector<DisplayPtr> garments,
                std::function<void()> onAllHung);

private:
    void ShowClosetHangHint();
    void ClosetClothesStopDrag(const DisplayPtr& image);
    void Hang(const DisplayPtr& image, const ImagePtr& hanger);

    Layout& closet_;
    const std::size_t clothesNum_;
    const std::function<void()> onAllHung_;
    std::shared_ptr<DetachableScrollContainer> closetScroll_;
    std::vector<ImagePtr> closetHangers_;
    Hooks hooks_;
    std::size_t closetHangedClothes_ = 0;
    Point hintStart_, hintEnd_;
};

}  // namespace game::laundry
