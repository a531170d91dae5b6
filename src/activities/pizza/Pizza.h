#pragma once

#include "activities/pizza/Spots.h"
#include "framework/stage/needs/Needed.h"

namespace game::pizza {

/// The dough with all that lies on it, and the peel beneath: it travels as one piece, and is eaten as one.
/// It is made at the stage's origin.
class Pizza : public Container {
public:
    Pizza() { name = "full_pizza"; }

    /// All of them hidden. `plate` is that of the tools' layout, `factor` its scale.
    void LaySpots(const NeededSheet& sheet, unsigned dough, Point plate, double factor);
    /// Shows the spots that the nozzle touches, and tells whether there were any.
    bool Spread(const DisplayObject& bottle);
    bool isCovered() const;

    /// Takes it onto a spot, if there is one for it under it.
    bool Take(const DisplayPtr& topping, bool isCheese);

    /// One for each bite, from the masks' sheet and as large as the dough; the last leaves a single pixel.
    void MakeMasks(const AtlasPtr& sheet, const Rect& dough);
    void Bite() { setMask(masks_.at(bites_++)); }
    bool isEaten() const { return bites_ == masks_.size(); }

private:
    std::vector<Spot> spots_;
    std::vector<ImagePtr> sauce_;  // one for each spot
    std::vector<DisplayPtr> masks_;
    std::size_t bites_ = 0;
};

}  // namespace game::pizza
