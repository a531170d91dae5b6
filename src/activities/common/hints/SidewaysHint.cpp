#include "activities/common/hints/SidewaysHint.h"

#include "activities/common/Placing.h"

namespace game {

namespace {

constexpr double SWING_SECONDS = 0.8, SWING = 0.25;  // of the stage's width, to each side

}  // namespace

void SidewaysHint::Show(Clock& clock, Container& layer, const DisplayObject& thing) {
    if (isKnown_) return;
    const Point middle = thing.bounds().centre();
    const double way = SWING * StageWidth();
    hand_.Show(layer, {middle.x - way, middle.y}, [&clock, middle, way](Scope& showing, Image& hand) {
        clock.tween(showing, hand, SWING_SECONDS, easeInOut).x(middle.x + way).repeat(0).reverse();
    });
}

void SidewaysHint::Held() {
    isKnown_ = true;
    Remove();
}

}  // namespace game
