#pragma once

#include <array>

#include "activities/common/Scenery.h"
#include "activities/common/corners/OwnBackButton.h"
#include "activities/common/falling/FallingSchedule.h"
#include "activities/fruit/Cut.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::fruit {

/// Fifteen fruits and vegetables fall through the kitchen; a swipe across one slices it. Nobody wins or
/// loses: it is over with the last. On the first two runs a hand shows how.
class FruitsNinja : public AnimationInterface {
public:
    explicit FruitsNinja(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    static constexpr int MAX_FRUITS_NUM = 15;

    struct Fruit {
        std::size_t kind = 0;
        ImagePtr picture;  // only while it falls
        Cut cut;
    };

    void ShowHand();
    void ShowFruit(Fruit& fruit, double seconds);
    void FallingTweenCompleted(Fruit& fruit);
    void StageTouched(const TouchEvent& event);
    void Swipe(const Touch& touch);
    void PlayFruitMovie(Fruit& fruit);
    void FruitIsDone();

    const NeededSheet sheet_, backgrounds_;
    const Scenery scenery_;
    const OwnBackButton back_;
    SoundsGroup& slashSounds_;

    int handTweenCounter_ = 2;  // runs that still get the hint
    FallingSchedule schedule_;
    std::array<Fruit, MAX_FRUITS_NUM> fruits_;
};

}  // namespace game::fruit
