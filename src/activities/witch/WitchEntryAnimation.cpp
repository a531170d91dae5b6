/*
 * Flies the witch in three legs, each begun by the end of the one before: in from the right edge,
 * out to the left, then back to the right behind the layer's other children. The callback comes
 * after the last leg, when she has been taken off the layer.
 */
#include "activities/witch/WitchEntryAnimation.h"

namespace game::witch {

namespace {

constexpr double STAGE_WIDTH = 768;
constexpr Point MIDDLE{STAGE_WIDTH / 2, 300};
constexpr Point PULL_IN{0.8 * STAGE_WIDTH, 240}, PULL_OUT{0.2 * STAGE_WIDTH, 360};
constexpr double BEHIND_Y = 550;
constexpr double IN_SECONDS = 1.2, OUT_SECONDS = 1.5, BEHIND_SECONDS = 2.5;

}  // namespace

void WitchEntryAnimation::StartAnimation(double startY, DisplayPtr witch, Container& front,
                                         std::function<void()> onComplete) {
    // Ends a flight under way. It also empties witch_, so it has to come before the new witch is
    // stored.
    StopAnimation();
    witch_ = std::move(witch);
    onComplete_ = std::move(onComplete);
    witch_->setPlace(STAGE_WIDTH, startY);
    front.addChild(witch_);
    flyingIn_.emplace(clock_, witch_, MIDDLE, PULL_IN, IN_SECONDS, [this] { FlyOut(); });
    flyingIn_->StartMotion();
}

void WitchEntryAnimation::StopAnimation() {
    flyingIn_.reset();
    flyingOut_.reset();
    flyingBehind_.end();
    witch_ = nullptr;
}

void WitchEntryAnimation::FlyOut() {
    flyingOut_.emplace(clock_, witch_, Point{-witch_->width(), BEHIND_Y}, PULL_OUT, OUT_SECONDS,
                       [this] { FlyBehind(); });
    flyingOut_->StartMotion();
}

void WitchEntryAnimation::FlyBehind() {
    // Index 0 is the back of the layer, so the wall now covers her.
    witch_->parent()->addChildAt(witch_, 0);
    witch_->setScaleX(-1);
    clock_.tween(flyingBehind_, *witch_, BEHIND_SECONDS).x(STAGE_WIDTH + witch_->width()).then([this] {
        witch_->removeFromParent();
        // Emptied before the call, so that a callback which starts another flight does not lose
        // the one it sets.
        std::exchange(onComplete_, nullptr)();
    });
}

}  // namespace game::witch
