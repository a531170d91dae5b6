#pragma once

namespace game {

/// The shop of coins and spins, as the game tells it that a video has paid for the chosen item.
class ItemsShop {
public:
    virtual ~ItemsShop() = default;
    virtual void OnCoinsPurchase() = 0;
    virtual void OnSpinsPurchase() = 0;
};

}  // namespace game
