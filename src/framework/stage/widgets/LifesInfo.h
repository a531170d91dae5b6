#pragma once

#include <array>

#include "framework/Common.h"

namespace game {

class GlobalGameInfo;

/// Three hearts in the middle of the stage, from a sheet's "full_heart" and "empty_heart".
/// A lost one shrinks away above the empty one.
class LifesInfo {
public:
    static constexpr int NUM_LIFES = 3;

    /// `y` is their top in stage pixels; `sizeMultiplier` a heart's side in design units.
    LifesInfo(const GlobalGameInfo& gameInfo, double y, double sizeMultiplier = 77);

    void AddLifes(Container& sprite, const AtlasPtr& atlas);         // all three
    void AddCurrentLifes(Container& sprite, const AtlasPtr& atlas);  // as they stand
    ContainerPtr GenerateLifesSprite(double height);                 // moves the full ones into a close row
    double getDistantFromLifeHeight() const { return startY_ + size_ + space_; }  // the free y below them

    bool RemoveLife(bool tween = true);  // false: none is left
    void AddLife();                      // only when none is left
    void Dispose();

    int currLifesNum_ = 0;

private:
    void Put(int slot, const TexturePtr& texture, const Rect& place, Container* parent);
    void Replace(int slot, const TexturePtr& texture, bool tween);
    void ShrinkAway(const ImagePtr& heart);
    void EndShrinking();

    const double scale_;
    const double size_, space_, startX_, startY_;  // whole pixels
    TexturePtr full_, empty_;
    std::array<ImagePtr, NUM_LIFES> hearts_;
    ImagePtr leaving_;
    Scope shrinking_{nullptr};
};

}  // namespace game
