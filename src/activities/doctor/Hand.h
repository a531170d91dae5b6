#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::doctor {

/// The hurt hand. What lies on it is placed in wound units, the pixels of the wound's picture.
class Hand {
public:
    Hand(const NeededSheet& sheet, Container& layer, const Rect& box);

    /// A new picture on top, with its top-left corner at that point.
    ImagePtr Put(std::string_view picture, Point point, double scale = 1) const;
    /// A new picture on top, fitted into that box. It turns and shrinks about its centre.
    ImagePtr Fit(std::string_view picture, const Rect& box) const;

    double woundScale() const { return wound_->scale(); }
    Rect OnScreen(const DisplayObject& item) const { return item.boundsIn(*container_->parent()); }
    Rect WoundOnScreen() const { return OnScreen(*wound_); }

    Tween TweenHand(Clock& clock, Scope& scope, double seconds) const;
    Tween TweenToNormalHand(Clock& clock, Scope& scope, double seconds) const;

private:
    void AddSleeve();
    ImagePtr Add(std::string_view picture) const;

    const NeededSheet sheet_;
    const Rect box_;
    const ContainerPtr container_ = std::make_shared<Container>();
    ImagePtr wound_;
};

}  // namespace game::doctor
