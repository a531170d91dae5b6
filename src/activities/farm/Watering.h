/*
 * Declares the watering stage, which keeps a pausable tween for each growing spot and derives from
 * these entries whether the sprinkling should be heard.
 */
#pragma once

#include <map>

#include "activities/common/hints/HintCounter.h"
#include "activities/farm/HandTool.h"
#include "framework/stage/widgets/OnOffImage.h"

namespace game::farm {

/// Under the can seeds sprout and grow until they are ripe; without it they wait.
class Watering {
public:
    Watering(Field& field, Point button, NeededSound sprinkling, HintCounter& arrowCounter,
             std::function<void()> onDone);

private:
    struct Growth {
        Tween tween;
        // True from the start, since a plant sprouts under the can.
        bool isWatered = true;
    };

    void ShowArrow();
    void WaterHolderTouchHandler();
    void Sprout(Spot& spot, const std::string& productName);
    void PlantTweenCompleted(Spot& spot, const std::string& productName);
    void SoundWhileAnyGrows();

    Field& field_;
    const NeededSound sprinkling_;
    HintCounter& arrowCounter_;
    const std::function<void()> onDone_;
    HandTool can_;
    ImagePtr arrow_;
    OnOffImage blinker_;
    // Keyed by address, so the rows' spot lists must not grow or move while plants are growing.
    std::map<const Spot*, Growth> growing_;
    std::size_t currCompletedWater_ = 0;
    bool isSprinkling_ = false;
    // The sound has a scope of its own, so it can end without stopping the growth tweens in life_.
    Scope life_{nullptr}, sounding_{&life_};
};

}  // namespace game::farm
