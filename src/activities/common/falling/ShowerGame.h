#pragma once

#include <optional>

#include "activities/common/falling/AdaptiveRatio.h"
#include "activities/common/falling/CurvedShower.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game {

/// A game in which a hero must outlast a `CurvedShower`. It is won when all things are done, lost when the
/// game says so, and the next run's shower is denser or thinner for it. Its element has `bomb_sound`,
/// `stone_sound`, `success_sound` and `fail_sounds`.
class ShowerGame : public AnimationInterface {
protected:
    ShowerGame(const Xml& xml, const Xml& ownFireworks);  // the latter may be none

    /// Of `fewest` things or up to five more. The period is stretched by the ratio.
    void StartShower(const DisplayPtr& hero, int fewest, double periodMs);
    std::vector<DisplayPtr> falling() const { return shower_->falling(); }
    void Destroy(DisplayObject& thing);  // it bursts, and is done
    void DestroyAll();                   // the hero is hit: all burst, and the run can't be won any more

    void Win(NeededSound success);
    void Lose();
    void Stopped() override;

    // What a game answers.
    virtual DisplayPtr MakeThing() = 0;  // in its size
    virtual ClipPtr MakeBurst(const DisplayObject& thing) = 0;
    virtual void ThingNears(const DisplayObject&) { stoneSound_.Play(); }
    virtual void ThingMoved(DisplayObject& thing) = 0;
    virtual void AllDone() = 0;

    const NeededFireworks fireworks_;
    const NeededSound successSound_;

private:
    void Burst(const DisplayObject& thing);
    void CompleteAfter(double seconds);

    const NeededSound bombSound_, stoneSound_;
    SoundsGroup& failSounds_;

    AdaptiveRatio ratio_;
    std::optional<CurvedShower> shower_;
    HeldSound failSound_;
};

}  // namespace game
