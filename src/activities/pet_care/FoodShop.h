#pragma once

#include <functional>
#include <map>

#include "activities/pet_care/FoodStock.h"
#include "activities/pet_care/GamePlay.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::pet_care {

/// The market stall before the kitchen. A portion is in the stock from the moment it is paid; its flight
/// into the cart, a second later, is only a show.
class FoodShop {
public:
    FoodShop(GamePlay& play, FoodStock& stock, std::function<void()> onLeft);

    void Open(Container& kitchen, const char* from);  // `from` is for the report
    void Close();

private:
    ContainerPtr MakeItem(const std::string& food);
    void Paying(const std::string& food);
    void FlyToCart(const ImagePtr& shown);

    GamePlay& play_;
    FoodStock& stock_;
    const std::function<void()> onLeft_;
    Dialog stall_;
    ItemsCostManager costs_;
    std::vector<std::unique_ptr<ButtonClickTracker>> taps_;
    std::map<std::string, int> paid_;          // portions that are stored, and not yet seen to fly
    Container* coinsCounterParent_ = nullptr;  // while the counter is lifted above the stall
    const ContainerPtr layer_ = std::make_shared<Container>();
    Scope open_{nullptr};
};

}  // namespace game::pet_care
