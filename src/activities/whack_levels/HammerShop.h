#pragma once

#include "activities/whack_levels/Supplies.h"
#include "framework/coins/CoinsCounter.h"
#include "framework/dialogs/Dialog.h"

namespace game::whack_levels {

/// Six hammers to choose from: one is the child's from the start, one costs coins, the others a video.
class HammerShop {
public:
    /// `onChosen` comes while the shop is open, when the choice is stored.
    HammerShop(const Supplies& supplies, std::function<void(bool byVideo)> onChosen);

    void Show(const ContainerPtr& parent, const CoinsCounterPtr& coinsCounter);
    void Close() { dialog_.CloseDialog(); }
    bool IsOpen() const { return dialog_.IsActive(); }

private:
    void OnHammerItemClicked(const std::string& hammer, int price);
    void Unlock(const std::string& hammer, bool byVideo, const std::function<void()>& pay = nullptr);
    void SelectItem(const std::string& hammer, bool byVideo);

    const Supplies& supplies_;
    const std::function<void(bool byVideo)> onChosen_;
    Dialog dialog_;
    std::weak_ptr<CoinsCounter> coinsCounter_;
    Scope video_{nullptr};
};

}  // namespace game::whack_levels
