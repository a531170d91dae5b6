#pragma once

#include "activities/whack_levels/HammerItem.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::whack_levels {

/// Six hammers to choose from: one is the child's from the start, one costs coins, the others a video.
class HammerShop {
public:
    /// `onChosen` comes while the shop is open, when the choice is stored.
    HammerShop(const Supplies& supplies, Clock& clock, std::function<void(bool byVideo)> onChosen);

    void Show(const ContainerPtr& parent, const CoinsCounterPtr& coinsCounter);
    void Close();
    bool IsOpen() const { return dialog_.IsActive(); }

private:
    void OnHammerItemClicked(const std::string& hammer, int price);
    void Unlock(const std::string& hammer, bool byVideo, const std::function<void()>& pay = nullptr);

    const Supplies& supplies_;
    Clock& clock_;
    const std::function<void(bool byVideo)> onChosen_;
    Dialog dialog_;
    std::map<std::string, std::shared_ptr<HammerItem>> items_;
    std::weak_ptr<CoinsCounter> coinsCounter_;
    Scope video_{nullptr}, leaving_{nullptr};
};

}  // namespace game::whack_levels
