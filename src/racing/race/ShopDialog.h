#pragma once

#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// All cars with their prices: a tap chooses an open one, or buys one with the race's coins.
class ShopDialog {
public:
    enum class Stock { vehicles, toyCars };  // each race has its own list of what is open
    ShopDialog(const Xml& xml, bool freeVersion, Stock stock = Stock::vehicles);  // free: all cars are open

    void ShowDialog(std::function<void()> onClose = nullptr);
    void CloseDialog() { dialog_.CloseDialog(); }

private:
    void AdjustDialogLayout();
    void AddPrice(unsigned car, const DisplayPtr& object);
    void Highlight(unsigned car);
    void CarTapped(unsigned car);
    bool Buy(unsigned car);
    bool IsOpen(unsigned car) const;
    DisplayPtr ObjectOf(unsigned car) const;

    Dialog dialog_;
    const bool freeVersion_;
    const Stock stock_;
    std::map<unsigned, ImagePtr> costLabelsDic_;  // by car
};

}  // namespace game
