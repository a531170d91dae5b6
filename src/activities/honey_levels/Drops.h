#pragma once

#include "activities/common/DropRule.h"
#include "activities/honey_levels/Catcher.h"

namespace game::honey_levels {

/// The honey and the poison on their way from the insects to the catcher, or past her.
class Drops {
public:
    Drops(const Supplies& supplies, Container& air, const Catcher& catcher)
        : supplies_(supplies), air_(air), catcher_(catcher) {}

    void ShootHonney(const Clip& insect, bool isFly);  // one attempt, which mostly comes to nothing
    void RemoveDropsFromScreen();

    Notice<Point> caught;  // honey, with its middle
    Notice<> hit;          // by poison

private:
    void HoneyDropingDown(const ImagePtr& drop, bool isPoison);
    void Remove(const ImagePtr& drop);

    const Supplies& supplies_;
    Container& air_;
    const Catcher& catcher_;
    DropRule rule_;
    std::vector<ImagePtr> falling_;
    Scope falls_{nullptr};
};

}  // namespace game::honey_levels
