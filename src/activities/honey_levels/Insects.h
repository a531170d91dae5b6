#pragma once

#include "activities/honey_levels/Supplies.h"

namespace game::honey_levels {

/// The bee and the flies of one level, who cross the top of the screen again and again.
/// One that has turned is mirrored about its x: its picture then lies to the left of it.
class Insects {
public:
    Insects(const Supplies& supplies, Container& air, int level);

    Notice<const Clip&, bool> flew;  // in every frame of a crossing: who, and whether it is a fly

    // A tool first takes its flies, so that no other is paid for them, and kills them a moment later.
    ClipPtr TakeFlyInSight();  // or none
    std::vector<ClipPtr> TakeAllFlies();
    bool HasFlies() const { return !untaken_.empty(); }
    void Kill(const std::vector<ClipPtr>& flies);

    void FlyOutOfScreen(double seconds);

private:
    void AddFly(int index);
    void CrossAsBee();
    void CrossAsFly(const ClipPtr& fly, double distance, double delay = 0);
    void TurnFly(const ClipPtr& fly);
    void Tumble(Clip& fly);
    void LieDead(Clip& injured);

    const Supplies& supplies_;
    Container& air_;
    const int level_;
    const ClipPtr bee_;
    std::vector<ClipPtr> flies_;    // alive
    std::vector<ClipPtr> untaken_;  // of these
    Scope life_{nullptr}, crossing_{&life_};
};

}  // namespace game::honey_levels
