#include "activities/dishes/Play.h"

#include "activities/common/Placing.h"
#include "framework/base/sound/SoundsGroup.h"

namespace game::dishes {

namespace {

constexpr double FALL_SECONDS = 1;

}  // namespace

void Play::Drop(Scope& scope, const DisplayPtr& dish, std::function<void(bool)> onBroken) const {
    dish->touchable = false;
    clock.tween(scope, *dish, FALL_SECONDS).y(StageHeight() + dish->height()).then([this, dish, onBroken] {
        dish->dispose();
        kit.dishCrash.PlayRandomSound();
        ++tally.failedDishes;
        onBroken(lives.Decrement());
    });
}

}  // namespace game::dishes
