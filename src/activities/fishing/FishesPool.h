#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// One creature of the sea.
struct Fish {
    FishType type;
    int kind;
    HuntScore Score;
    ContainerPtr dbs;  // holds its figure and is named after its kind; its place is the fish's middle
    double width, height;
    bool swimsRight;
    bool isInWater = true;  // else it is on the hook, in the air or gone

    bool isOnGround() const {
        return type == FishType::STANDARDGROUNDFISH || type == FishType::BADGROUNDFISH;
    }
};

using FishPtr = std::shared_ptr<Fish>;

/// The fish of a level, swimming to and fro. They enter from the two sides in turn, through all the levels
/// that one pool serves.
class FishesPool {
public:
    FishesPool(const Kit& kit, Clock& clock) : kit_(kit), clock_(clock) {}

    void BuidFishes(const LevelSettings& level, const ContainerPtr& layer);  // in place of those before
    void PutFish(FishType type, const Kinds& kinds);                // a star fish crosses once and is gone
    const std::vector<FishPtr>& fishes() const { return fishes_; }  // as they were spawned

    FishPtr Hook(const Rect& hook);       // the first one in the water that it touches stops; or none
    void ResetFish(const FishPtr& fish);  // a caught one swims in again, from the edge it last came from
    void RemoveFishes();

private:
    void PutShoal(FishType type, const Shoal& shoal);
    double FirstDepth(const Fish& fish);
    void TweenFish(const FishPtr& fish);
    void CrossOnce(const FishPtr& star);

    const Kit& kit_;
    Clock& clock_;
    ContainerPtr layer_;
    std::vector<FishPtr> fishes_;
    std::vector<double> freeDepths_[2];  // by `swimsRight`, in shares of the stage's height
    bool lastFromLeft_ = true;
    Scope swimming_{nullptr};
};

}  // namespace game::fishing
