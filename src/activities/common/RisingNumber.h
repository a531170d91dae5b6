#pragma once

#include "framework/Common.h"

namespace game {

/// The count that floats up from a catch, pales and is gone. There is one at a time: the next takes its
/// place.
class RisingNumber {
public:
    /// The picture has its size and its first place, from which it rises by so many of its heights.
    /// When the scope ends, it stands where it is.
    void Show(Clock& clock, Scope& scope, Container& layer, const DisplayPtr& picture, double heights = 1.5);

private:
    std::weak_ptr<DisplayObject> shown_;
    Tween rise_;
};

}  // namespace game
