#pragma once

#include <optional>

#include "activities/common/RisingNumber.h"
#include "activities/honey_levels/Drops.h"
#include "activities/honey_levels/Tools.h"

namespace game::honey_levels {

/// One level: its title, its insects with their drops, its tools, and the count of the honey still to catch.
/// It starts as it is made.
class Level {
public:
    /// What stays for a whole visit.
    struct Setting {
        Container& panel;  // under the catcher; both are empty at the start
        Container& air;    // above her
        const Catcher& catcher;
        CoinsCounter& counter;
        double titleTop;
    };

    Level(const Supplies& supplies, const Setting& setting, int number);

    Notice<> honeyCaught, poisonHit;
    Notice<Point> won;  // with the place that the coins fly from

    void RemoveDropsFromScreen() { drops_.RemoveDropsFromScreen(); }
    void AllowTools(bool allowed);

private:
    void ShowDropsLeft(double x);
    void Catch(Point drop);
    void GameCompleted();

    const Supplies& supplies_;
    const Setting setting_;
    const ImagePtr title_;
    ImagePtr dropsLeft_;
    const int dropsToCollect_;
    int collectedDrops_ = 0;
    Insects insects_;
    Drops drops_;
    std::optional<Tools> tools_;  // where there are flies
    RisingNumber smallNumber_;
    Scope life_{nullptr};
};

}  // namespace game::honey_levels
