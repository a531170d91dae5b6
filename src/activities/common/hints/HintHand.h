#pragma once

#include "framework/stage/needs/Needed.h"

namespace game {

/// A game's own pointing hand, one at a time. Its picture has the fingertip in the top-left corner and is
/// shown turned by an eighth, at half its size: `use ../../_hint_hand.txt`.
class HintHand {
public:
    HintHand(NeededSheet sheet, std::string picture)
        : sheet_(std::move(sheet)), picture_(std::move(picture)) {}

    /// On top. `move` starts its tweens, for a scope that ends when the hand goes.
    void Show(Container& layer, Point fingertip, const std::function<void(Scope&, Image&)>& move);
    void Remove();

private:
    const NeededSheet sheet_;
    const std::string picture_;
    ImagePtr hand_;
    Scope showing_{nullptr};
};

}  // namespace game
