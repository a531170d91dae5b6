#include "activities/whack_levels/CollectibleCoin.h"

#include "activities/common/Placing.h"

namespace game::whack_levels {

namespace {

constexpr double COIN_HANG_TIME = 1.5;
constexpr double COIN_DELAY_TIME[] = {0.3, 0.4};  // the flights of the first and the second
constexpr double COIN_SCALE = 0.6;
constexpr double APART = 0.6;  // of a coin's width

}  // namespace

CollectibleCoin::CollectibleCoin(const Supplies& supplies, Clock& juggler, int value)
    : sound_(supplies.sounds.coin), juggler_(juggler) {
    name = "mole_coin";
    for (int i = 0; i < value; ++i) addChild(Scaled(supplies.coins.MakeImage("coin"), COIN_SCALE));
}

void CollectibleCoin::AttachToHole(Scope& scope, const Hole& hole, const std::function<void()>& onTimeOut) {
    const Rect place = hole.GetImage()->bounds();
    hole.GetImage()->parent()->addChild(shared_from_this());
    for (int i = 0; i < GetValue(); ++i) {
        DisplayObject& coin = *childAt(i);
        const double aside = APART * (i - (GetValue() - 1) / 2.0);
        coin.setPlace(place.centre().x + (aside - 0.5) * coin.width(), place.y);
        const Tween rise =
            juggler_.tween(scope, coin, COIN_HANG_TIME, easeOutBack).y(place.y - coin.height() / 2);
        if (onTimeOut) rise.repeat(2).reverse();
    }
    if (onTimeOut) juggler_.call(scope, 2 * COIN_HANG_TIME, onTimeOut);
}

void CollectibleCoin::Collect(Point counter) {
    Tween flight;
    for (int i = 0; i < GetValue(); ++i) {
        DisplayObject& coin = *childAt(i);
        sound_.Play();
        juggler_.removeTweens(coin);
        flight = juggler_.tween(life(), coin, COIN_DELAY_TIME[i])
                     .x(counter.x + coin.width())
                     .y(counter.y)
                     .scale(0);
    }
    flight.then([this] { dispose(); });
}

}  // namespace game::whack_levels
