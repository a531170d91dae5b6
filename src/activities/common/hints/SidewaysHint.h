#pragma once

#include "activities/common/hints/HintHand.h"

namespace game {

/// A hand that swings over a thing which is to be held and moved sideways. It comes in each run until the
/// child has held it once.
class SidewaysHint {
public:
    SidewaysHint(NeededSheet sheet, std::string picture) : hand_(std::move(sheet), std::move(picture)) {}

    void Show(Clock& clock, Container& layer, const DisplayObject& thing);
    void Remove() { hand_.Remove(); }
    void Held();

private:
    HintHand hand_;
    bool isKnown_ = false;
};

}  // namespace game
